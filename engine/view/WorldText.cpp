#include "engine/view/WorldText.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"

void WorldText::Fields(FieldVisitor& fields) {
    Renderer::Fields(fields);
    fields("text", text)("font", font)("size", size)("style", style)("alignment", alignment);
    fields("color", color)("outline", outline)("outlineColor", outlineColor);
}

void WorldText::Draw(Painter& painter, const CameraMath& camera) {
    if (text.empty()) return;
    const Matrix4x4& place = GetObject()->LocalToWorld();
    auto toPainter = [&](const Vector3& local) {
        Vector3 point = camera.WorldToScreen(place.TransformPoint(local));
        return Vector2(point.x, camera.screenSize.y - point.y);
    };
    Vector2 middle = toPainter({});
    Vector2 right = toPainter({size, 0}) - middle;
    Vector2 down = toPainter({0, -size}) - middle;
    float pixels = std::max(WidgetBrush::CalmScale(down.Length()), 1.0f);
    TextLayout layout(text, {.font = Font::Load(font.empty() ? Label::defaultFont : font),
                             .size = pixels,
                             .style = style,
                             .alignment = alignment,
                             .color = color,
                             .outline = outline * pixels,
                             .outlineColor = outlineColor});
    Vector2 half = layout.Size() / (2 * pixels);
    layout.Draw(painter, middle - right * half.x - down * half.y, right / pixels, down / pixels);
}
