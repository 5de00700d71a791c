#include "game/Scripts/GUI/Rotator.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"

void Rotator::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("RotationSpeed", RotationSpeed);
}

void Rotator::Update() {
    GetObject()->SetLocalRotation(GetObject()->LocalRotation() *
                                  Quaternion::Euler(0, 0, RotationSpeed * Time::Delta()));
}
