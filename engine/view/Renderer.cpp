#include "engine/view/Renderer.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/View.h"

void Renderer::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sortingLayer", sortingLayer)("sortingOrder", sortingOrder)("material", material);
}

void Renderer::OnEnabled() {
    View::Add(this);
}
void Renderer::OnDisabled() {
    View::Remove(this);
}
Bounds Renderer::WorldBounds() const {
    return {GetObject()->Position(), {}};
}
bool Renderer::IsSeen() const {
    const Camera* main = Camera::Main();
    if (!main || !IsRunning()) return false;
    CameraMath camera = main->Math();
    Bounds bounds = WorldBounds();
    Vector2 low = camera.screenSize, high;
    for (int corner = 0; corner < 8; ++corner) {
        Vector3 point = camera.WorldToScreen(bounds.Corner(corner));
        if (point.z <= 0) continue;
        low = Vector2::Min(low, Vector2(point));
        high = Vector2::Max(high, Vector2(point));
    }
    return high.x > 0 && low.x < camera.screenSize.x && high.y > 0 && low.y < camera.screenSize.y;
}
Vector3 Renderer::SortingPoint() const {
    return GetObject()->Position();
}
