#pragma once

#include "engine/scene/Component.h"

// Turns its object around its own z axis, with a weight of its own: a motor drives it, and drag slows it
// down.
class TurningBody : public Component {
public:
    // All in degrees and seconds.
    float angularVelocity = 0;
    // The share of the speed that is lost each second.
    float angularDrag = 0.3f;
    bool useMotor = false;
    float motorSpeed = 0;
    // By how much the motor changes the speed.
    float motorTorque = 2000;

    void Fields(FieldVisitor& fields) override;
    void PhysicsStep() override;
    float Rotation() const { return rotation; }
    void SetRotation(float value);

private:
    float rotation = 0;
};
