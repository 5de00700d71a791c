/*
 * Plays the car's move and idle states directly, slowing playback on short ways and setting it
 * back to 1 for other states.
 */
#include "sdk/Scripts/Units/UnitAppearance2DCarAnimator.h"

#include "sdk/Scripts/Tools/Hash.h"

void UnitAppearance2DCarAnimator::TriggerState(std::int32_t hash) {
    if (Animator) Animator->speed = 1;
    UnitAppearance2DCar::TriggerState(hash);
}

// Its wheels turn more slowly as it comes to a halt.
void UnitAppearance2DCarAnimator::OnMove(const Vector3& position, float) {
    if (!IsAnimatorReady()) return;
    float distance = Vector3::Distance(position, GetObject()->Position());
    // A distance of 0.025 at speed 3 gives 0.5. Without a positive speed, 3 is the divisor.
    Animator->speed = std::min(1.0f, distance * 60 / (speed() > 0 ? speed() : 3));
    TurnToward(position);
    Animator->Play(MoveState().Hash());
}

void UnitAppearance2DCarAnimator::OnStop() {
    if (!IsAnimatorReady()) return;
    Animator->speed = 1;
    Animator->Play(IdleState().Hash());
}
