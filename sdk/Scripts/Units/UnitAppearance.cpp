/*
 * Turns a unit's moves, stops and pauses into animator states, and lets idle states take turns.
 * Requests by name are hashed and passed on to the overload for hashes, where a trigger or direct
 * play is chosen. OnMove and OnStop keep IsMoving, which ends the routine that feeds random
 * numbers to the animator while the unit stands. StartAnimationLoop runs apart from this, in a
 * slot that the caller holds.
 */
#include "sdk/Scripts/Units/UnitAppearance.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/motion/Skeleton.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Tools/Hash.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {

using States = std::vector<UnitAppearance::AnimationState>;

Routine AnimatorLoop(Ref<Animator> animator, Ref<UnitAppearance> appearance) {
    while (animator && appearance) {
        UnitAppearance::AnimationState state = Extensions::GetRandom(appearance->IdleAnimationStates());
        animator->Play(std::int32_t(state), 0, 0);
        // The time left is read a frame after Play, so that it is that of the new state. With 2
        // seconds left and an offset of 0.5 the next draw comes after 2.5.
        co_await NextFrame();
        if (appearance) co_await Seconds(appearance->CurrentAnimationTimeLeft() + state.DurationOffset);
    }
}

Routine SkeletonLoop(Ref<Skeleton> skeleton, Ref<UnitAppearance> appearance) {
    while (skeleton && appearance) {
        UnitAppearance::AnimationState state = Extensions::GetRandom(appearance->IdleAnimationStates());
        skeleton->SetAnimation(state);
        co_await NextFrame();
        if (skeleton) co_await Seconds(skeleton->AnimationTimeLeft() + state.DurationOffset);
    }
}

}  // namespace

void UnitAppearance::AnimationState::Fields(FieldVisitor& fields) {
    fields("AnimationName", AnimationName)("FlipState", FlipState)("DurationOffset", DurationOffset);
}

void UnitAppearance::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Animator", Animator)("ScalingNode", ScalingNode)("CallWithTriggers", CallWithTriggers);
    fields("_idleAnimationStates", _idleAnimationStates)("idleAnimationStates", idleAnimationStates);
    fields("OnPauseAnimation", OnPauseAnimation);
}

void UnitAppearance::OnWake() {
    if (auto found = GetObject()->GetComponentInChildren<::Animator>(true)) Animator = found;
    if (!ScalingNode) ScalingNode = GetObject();
    // Read after the fallback, since the node may have been empty until then.
    BaseScale = ScalingNode->LocalScale();
}

const States& UnitAppearance::IdleAnimationStates() {
    // Names authored on their own are moved over at the first call. The exchange leaves their list
    // empty, so later calls add nothing twice.
    for (const StringHashed& name : std::exchange(idleAnimationStates, {}))
        _idleAnimationStates.emplace_back(name.Value());
    return _idleAnimationStates;
}

bool UnitAppearance::IsAnimatorReady() const {
    return Animator && Animator->GetController();
}

void UnitAppearance::SetSpeed(float value) {
    _speed = value;
    if (Animator) Animator->SetFloat(Hash::idSpeed, value);
}

void UnitAppearance::TurnToPlayer() {
    TurnToward(GetObject()->Position() + Vector3::One());
}

void UnitAppearance::TriggerState(std::int32_t hash) {
    if (!IsAnimatorReady()) return;
    if (CallWithTriggers) {
        Animator->SetTrigger(hash);
    } else if (Animator->HasState(hash)) {
        Animator->Play(hash);
    }
}

void UnitAppearance::TriggerState(const std::string& name) {
    TriggerState(AnimatorName(name).hash);
}

void UnitAppearance::OnMove(const Vector3&, float speed) {
    IsMoving = true;
    TriggerState(Hash::idMove);
    // A speed of 0 is passed on as 0.1 and one of 4 as 2.5.
    if (IsAnimatorReady()) Animator->SetFloat("speed", Maths::Clamp(speed, 0.1f, 2.5f));
}

void UnitAppearance::OnStop() {
    IsMoving = false;
    // A move trigger that is still pending would start the walk again after the stop.
    if (CallWithTriggers && Animator) Animator->ResetTrigger(Hash::idMove);
    if (!IsAnimatorReady() || IdleAnimationStates().empty()) return;
    StartRandomUpdater();
    PlayRandomIdle();
}

void UnitAppearance::PlayRandomIdle() {
    if (IdleAnimationStates().empty()) return;
    TriggerState(Extensions::GetRandom(IdleAnimationStates()).AnimationName.Value());
}

void UnitAppearance::OnPause() {
    if (!OnPauseAnimation.Value().empty() && Animator) Animator->Play(OnPauseAnimation.Hash());
}

void UnitAppearance::StartRandomUpdater() {
    if (IsAnimatorReady()) Extensions::StartCoroutine(this, RandomUpdater(), randomUpdater);
}

// The first number is set without a check, so StartRandomUpdater looks for the animator
// beforehand. A walk ends the loop at the next check, up to a second later.
Routine UnitAppearance::RandomUpdater() {
    do {
        Animator->SetFloat(Hash::random, Random::Value());
        co_await Seconds(1);
    } while (!IsMoving && Animator);
}

float UnitAppearance::CurrentAnimationTime() const {
    return Animator ? Animator->StateLength() : 0;
}

float UnitAppearance::CurrentAnimationTimeLeft() const {
    return Animator ? Animator->StateTimeLeft() : 0;
}

RoutineHandle UnitAppearance::WaitForAnim(bool precise) {
    return StartRoutine(this, AnimWaiter(precise));
}

// Without precision it measures the time left once, a frame later. With it, it looks each frame
// until the state's hash differs, so a state that repeats itself is waited on further.
Routine UnitAppearance::AnimWaiter(bool precise) {
    if (!precise) {
        co_await NextFrame();
        co_await Seconds(CurrentAnimationTimeLeft());
        co_return;
    }
    if (!Animator) co_return;
    std::int32_t state = Animator->StateHash();
    while (Animator && Animator->StateHash() == state) co_await NextFrame();
}

void UnitAppearance::StartAnimationLoop(UnitAppearance* appearance, Component* owner,
                                        RoutineHandle& routine) {
    // Stopped before the checks, so that a null appearance or one without idle states still ends
    // the earlier loop.
    Extensions::StopCoroutine(routine);
    if (!appearance || appearance->IdleAnimationStates().empty()) return;
    if (appearance->Animator) {
        routine = StartRoutine(owner, AnimatorLoop(appearance->Animator, appearance));
    } else if (auto skeleton = appearance->GetObject()->GetComponent<Skeleton>()) {
        routine = StartRoutine(owner, SkeletonLoop(skeleton, appearance));
    }
}

// Only the copy's own object is searched for the look, not its children, so the template must
// carry it at its root.
UnitAppearance* UnitAppearance::Spawn(SceneObject* node, const SceneObject* original) {
    SceneObject* copy = original->Copy(node);
    copy->SetLocalPosition({});
    TweenScaleMulti::Begin(copy, 0.75f, copy->LocalScale(),
                           {Vector3::One() * 0.05f, Vector3::One() * 1.1f, Vector3::One()});
    return copy->GetComponent<UnitAppearance>();
}

void UnitAppearance::Despawn(UnitAppearance* appearance) {
    if (appearance) Destroy(appearance->GetObject());
}
