#pragma once

#include "engine/scene/Component.h"

// Spins its object, in degrees a second.
class Rotator : public Component {
public:
    float RotationSpeed = 15;
    void Fields(FieldVisitor& fields) override;
    void Update() override;
};
