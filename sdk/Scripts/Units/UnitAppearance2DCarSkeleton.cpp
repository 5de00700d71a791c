/*
 * Asks for a car's move and idle states by name.
 */
#include "sdk/Scripts/Units/UnitAppearance2DCarSkeleton.h"

void UnitAppearance2DCarSkeleton::OnWake() {
    SkeletonAppearance::OnWake();
    if (!Skeleton) Skeleton = GetObject()->GetComponentInChildren<::Skeleton>(true);
}

void UnitAppearance2DCarSkeleton::OnMove(const Vector3& position, float) {
    // Comes first, as it sets the IsDown that MoveState reads.
    TurnToward(position);
    TriggerState(MoveState().Value());
}

void UnitAppearance2DCarSkeleton::OnStop() {
    TriggerState(IdleState().Value());
}
