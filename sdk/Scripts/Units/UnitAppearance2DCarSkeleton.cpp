#include "sdk/Scripts/Units/UnitAppearance2DCarSkeleton.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Skeleton.h"

void UnitAppearance2DCarSkeleton::Fields(FieldVisitor& fields) {
    UnitAppearance2DCar::Fields(fields);
    fields("Skeleton", Skeleton);
}

void UnitAppearance2DCarSkeleton::OnWake() {
    UnitAppearance2DCar::OnWake();
    Animator = nullptr;
    if (!Skeleton) Skeleton = GetObject()->GetComponentInChildren<::Skeleton>(true);
}

void UnitAppearance2DCarSkeleton::TriggerState(std::int32_t) {
    WarnOfHash();
}

void UnitAppearance2DCarSkeleton::TriggerState(const std::string& name) {
    if (Skeleton) Skeleton->SetAnimation(name);
}

void UnitAppearance2DCarSkeleton::OnMove(const Vector3& position, float) {
    TurnToward(position);
    TriggerState(MoveState().Value());
}

void UnitAppearance2DCarSkeleton::OnStop() {
    TriggerState(IdleState().Value());
}
