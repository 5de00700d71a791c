#include "sdk/Scripts/Drawing/DepthOffset.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"

void DepthOffset::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Value", Value).Method("Apply", this, &DepthOffset::Apply);
}

void DepthOffset::Apply() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    Vector3 forward = camera->GetObject()->Rotation() * Vector3(0, 0, 1);
    GetObject()->SetPosition(GetObject()->Position() + forward * Value);
}
