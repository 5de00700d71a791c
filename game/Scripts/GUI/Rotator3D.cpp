#include "game/Scripts/GUI/Rotator3D.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"

void Rotator3D::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("RotationSpeed", RotationSpeed);
}

void Rotator3D::Update() {
    GetObject()->SetLocalRotation(GetObject()->LocalRotation() *
                                  Quaternion::Euler(RotationSpeed * Time::Delta()));
}
