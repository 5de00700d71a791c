#pragma once

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

// The box in which a scene object can be touched.
class BoxCollider : public Component {
public:
    // Both in the object's own space.
    Vector3 center;
    Vector3 size{1, 1, 1};

    void Fields(FieldVisitor& fields) override;
};
