#include "engine/world/TurningBody.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"

void TurningBody::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("angularDrag", angularDrag)("motorSpeed", motorSpeed)("motorTorque", motorTorque);
}

void TurningBody::PhysicsStep() {
    if (useMotor) {
        float most = motorTorque * Frame::physicsStep;
        angularVelocity += std::clamp(motorSpeed - angularVelocity, -most, most);
    }
    angularVelocity *= std::max(1 - angularDrag * Frame::physicsStep, 0.0f);
    if (angularVelocity != 0) SetRotation(rotation + angularVelocity * Frame::physicsStep);
}

void TurningBody::SetRotation(float value) {
    rotation = std::fmod(value, 360.0f);
    GetObject()->SetLocalRotation(Quaternion::Euler(0, 0, rotation));
}
