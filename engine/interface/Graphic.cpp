#include "engine/interface/Graphic.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/View.h"

void Graphic::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("color", color)("material", material)("raycastTarget", raycastTarget);
}

void Graphic::Awake() {
    RectTransform::Of(GetObject());
}

RectTransform& Graphic::Rectangle() const {
    return *RectTransform::Of(GetObject());
}

Vector2 Graphic::ToPainter(float x, float y) const {
    Vector3 point = GetObject()->LocalToWorld().TransformPoint({x, y});
    return {point.x, View::Size().y - point.y};
}
