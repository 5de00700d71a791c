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
    Bounds own(center, size);
    for (int corner = 0; corner < 8; ++corner) bounds.Include(GetObject()->ToWorld(own.Corner(corner)));
    return bounds;
}
