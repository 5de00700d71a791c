/*
 * Asks for a figure's states by name and times them by its skeleton.
 */
#include "sdk/Scripts/Units/UnitAppearance2DSkeleton.h"

void UnitAppearance2DSkeleton::OnWake() {
    SkeletonAppearance::OnWake();
    // A skeleton found here replaces the assigned one, which stays only when none is found.
    if (auto found = GetObject()->GetComponentInChildren<::Skeleton>(true)) Skeleton = found;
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
