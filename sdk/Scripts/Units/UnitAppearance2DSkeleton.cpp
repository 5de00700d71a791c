#include "sdk/Scripts/Units/UnitAppearance2DSkeleton.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Skeleton.h"

void UnitAppearance2DSkeleton::Fields(FieldVisitor& fields) {
    UnitAppearance2D::Fields(fields);
    fields("Skeleton", Skeleton);
}

void UnitAppearance2DSkeleton::OnWake() {
    UnitAppearance2D::OnWake();
    // The skeleton moves by itself.
    Animator = nullptr;
    if (auto found = GetObject()->GetComponentInChildren<::Skeleton>(true)) Skeleton = found;
}

void UnitAppearance2DSkeleton::TriggerState(std::int32_t) {
    WarnOfHash();
}

void UnitAppearance2DSkeleton::TriggerState(const std::string& name) {
    if (Skeleton) Skeleton->SetAnimation(name);
}

void UnitAppearance2DSkeleton::OnMove(const Vector3& position, float) {
    TurnToward(position);
    TriggerState("walk");
}

void UnitAppearance2DSkeleton::OnStop() {
    PlayRandomIdle();
}

void UnitAppearance2DSkeleton::OnPause() {
    if (!OnPauseAnimation.Value().empty()) TriggerState(OnPauseAnimation.Value());
}

float UnitAppearance2DSkeleton::CurrentAnimationTimeLeft() const {
    return Skeleton ? Skeleton->AnimationTimeLeft() : 0;
}
