#include "game/Scripts/FarmBarn/FarmBarnAppearance.h"

#include <cmath>

#include "engine/view/Camera.h"

void FarmBarnAppearance::OnWake() {
    UnitAppearance::OnWake();
    if (const Camera* camera = Camera::Main()) {
        rightVector3 = camera->GetObject()->Rotation() * Vector3::Right();
        forwardVector3 = camera->GetObject()->Rotation() * Vector3::Forward();
    }
    SavePose(GetObject());
}

void FarmBarnAppearance::SavePose(const SceneObject* object) {
    for (const Ref<SceneObject>& child : object->Children()) {
        pose.push_back({child, child->LocalPosition(), child->LocalRotation(), child->IsActive()});
        SavePose(child);
    }
}

void FarmBarnAppearance::LoadPose() {
    for (const Part& part : pose) {
        if (!part.object) continue;
        part.object->SetLocalPosition(part.position);
        part.object->SetLocalRotation(part.rotation);
        part.object->SetActive(part.isActive);
    }
}

void FarmBarnAppearance::OnMove(const Vector3& position, float speed) {
    TurnToward(position);
    // Every step is told, but the walk begins once.
    if (!IsMoving) UnitAppearance::OnMove(position, speed);
}

void FarmBarnAppearance::TriggerState(std::int32_t hash) {
    LoadPose();
    UnitAppearance::TriggerState(hash);
}

void FarmBarnAppearance::SetReverted(bool value) {
    if (reverted == value) return;
    reverted = value;
    Vector3 scale = GetObject()->LocalScale();
    GetObject()->SetLocalScale({std::copysign(scale.x, reverted ? -1.0f : 1.0f), scale.y, scale.z});
}

void FarmBarnAppearance::CheckAnimDirection(const Vector3& target, const Vector3& start) {
    Vector3 way = (target - start).Normalised();
    float ahead = Vector3::Dot(way, forwardVector3), sideways = Vector3::Dot(way, rightVector3);
    if (std::abs(ahead) > 0.01f) {
        SetReverted((std::abs(ahead) > std::abs(sideways) ? ahead : sideways) < 0);
    } else if (std::abs(sideways) > 0.001f) {
        SetReverted(sideways < 0);
    }
}
