#include "sdk/Scripts/Drawing/Billboard.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"

namespace {

void Face(SceneObject* object, const Quaternion& rotation) {
    Vector3 angles = rotation.EulerAngles();
    object->SetRotation(Quaternion::Euler(angles.x, angles.y, 0));
}

void Mirror(SceneObject* object, bool flip, bool flipWithScale) {
    Vector3 scale = object->LocalScale();
    if (flip && flipWithScale) {
        object->SetLocalScale({-std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    } else if (flip) {
        object->SetLocalRotation(object->LocalRotation() * Quaternion::Euler(0, 180, 0));
    } else if (scale.x < 0) {
        object->SetLocalScale({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    }
}

}  // namespace

void Billboard::ApplyBillboardRotation(SceneObject* object, const Camera* camera, bool flip,
                                       bool flipWithScale, bool nullifyZ) {
    if (!camera) camera = Camera::Main();
    if (!camera) return;
    Face(object, camera->GetObject()->Rotation());
    if (!nullifyZ) {
        Vector3 local = object->LocalRotation().EulerAngles();
        object->SetLocalRotation(Quaternion::Euler(local.x, local.y, 0));
    }
    Mirror(object, flip, flipWithScale);
}

void Billboard::ApplyBillboardRotation(SceneObject* object, const Quaternion& rotation, bool flip,
                                       bool flipWithScale) {
    Face(object, rotation);
    Mirror(object, flip, flipWithScale);
}

void Billboard::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Flip", Flip)("FlipWithScale", FlipWithScale)("FlipRandom", FlipRandom);
}

void Billboard::OnEnabled() {
    parent = GetObject()->GetParent();
    Rotate(Camera::Main());
}

void Billboard::Update() {
    if (parent == GetObject()->GetParent()) return;
    parent = GetObject()->GetParent();
    Rotate(Camera::Main());
}

// A mirror image made by the scale must survive the next enabling.
void Billboard::OnDisabled() {
    if (GetObject()->LocalScale().x < 0) {
        Flip = FlipWithScale = true;
    } else if (FlipWithScale) {
        Flip = false;
    }
}

void Billboard::Rotate(const Camera* camera) {
    ApplyBillboardRotation(GetObject(), camera, GetFlipped(), FlipWithScale, true);
}

bool Billboard::GetFlipped() const {
    if (!FlipRandom) return Flip;
    Vector3 place = GetObject()->Position();
    float mixed = std::pow(place.x * 4172.452f, 1.8f) + std::pow(place.y * 2409.124f, 4.2f);
    return std::fmod(mixed, 20.0f) >= 10;
}
