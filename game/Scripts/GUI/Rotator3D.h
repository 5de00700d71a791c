#pragma once

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class Rotator3D : public Component {
public:
    Vector3 RotationSpeed{0, 0, 15};
    void Fields(FieldVisitor& fields) override;
    void Update() override;
};
