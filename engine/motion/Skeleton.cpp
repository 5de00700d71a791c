#include "engine/motion/Skeleton.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

void Skeleton::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("data", data);
}

void Skeleton::Initialize() {
    if (model) Destroy(model);
    model = nullptr;
    animator = nullptr;
    if (!data || !data->model) return;
    model = data->model->Copy(GetObject());
    animator = model->AddComponent<Animator>();
    animator->SetController(data->animations);
}

void Skeleton::SetAnimation(const std::string& name) {
    if (animator) animator->Play(name);
}

const std::string& Skeleton::AnimationName() const {
    static const std::string none;
    return animator ? animator->StateName() : none;
}

float Skeleton::AnimationTimeLeft() const {
    if (!animator) return 0;
    float progress = animator->StateProgress();
    return animator->StateLength() * (1 - (progress - std::floor(progress)));
}
