#include "engine/view/LineRenderer.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"

void LineRenderer::Fields(FieldVisitor& fields) {
    Renderer::Fields(fields);
    fields("points", points)("inWorldSpace", inWorldSpace)("width", width)("color", color);
}

void LineRenderer::Draw(Painter& painter, const CameraMath& camera) {
    Color tint = material ? color * material->color : color;
    Vector3 last;
    for (std::size_t i = 0; i < points.size(); ++i) {
        Vector3 point = camera.WorldToScreen(inWorldSpace ? points[i] : GetObject()->ToWorld(points[i]));
        if (i > 0 && last.z > 0 && point.z > 0) {
            painter.Line({last.x, camera.screenSize.y - last.y}, {point.x, camera.screenSize.y - point.y},
                         width / camera.WorldPerPixel((last.z + point.z) / 2), tint,
                         material ? material->blend : BlendMode::Alpha);
        }
        last = point;
    }
}
