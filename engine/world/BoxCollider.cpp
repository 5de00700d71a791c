#include "engine/world/BoxCollider.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Colliders.h"

void BoxCollider::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("center", center)("size", size);
}

void BoxCollider::OnEnabled() {
    Colliders::Add(this);
}
void BoxCollider::OnDisabled() {
    Colliders::Remove(this);
}

Bounds BoxCollider::WorldBounds() const {
    Bounds bounds(GetObject()->ToWorld(center), {});
    for (int corner = 0; corner < 8; ++corner) {
        Vector3 side(corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f);
        bounds.Include(GetObject()->ToWorld(center + Vector3::Scale(size, side)));
    }
    return bounds;
}
