#include "engine/interface/Graphic.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"

Rect WidgetBrush::Sharp(const Rect& local) const {
    if (!frame.IsUpright() || frame.right.x == 0 || frame.up.y == 0) return local;
    auto round = [this](Vector2 corner) {
        Vector2 point = frame.ToScreen(corner);
        return frame.FromScreen({std::round(point.x), std::round(point.y)});
    };
    return Rect::FromCorners(round(local.Min()), round(local.Max()));
}

float WidgetBrush::CalmScale(float scale) {
    return scale > 0 ? std::exp2(std::round(std::log2(scale) * 2) / 2) : 1;
}

void Graphic::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("color", color)("material", material)("catchesPointer", catchesPointer);
}

void Graphic::OnWake() {
    if (!GetComponent<RectangleNode>()) GetObject()->AddComponent<RectangleNode>();
}

RectangleNode& Graphic::Rectangle() const {
    return *RectangleNode::Of(GetObject());
}
