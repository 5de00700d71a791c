#pragma once

#include "engine/base/Bounds.h"
#include "engine/scene/Component.h"

// The box in which a scene object can be touched, while it is enabled.
class BoxCollider : public Component {
public:
    // Both in the object's own space.
    Vector3 center;
    Vector3 size{1, 1, 1};

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Along the axes of the world.
    Bounds WorldBounds() const;
};
