#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Tools/StringHashed.h"

class Animator;
class SceneObject;

// The look of a walking unit: turns to where it goes and plays what it does.
class UnitAppearance : public Component {
public:
    enum class FlipState : std::uint8_t { Unchanged, Right, Left };

    struct AnimationState {
        StringHashed AnimationName = "Idle";
        // For whoever shows the state; walking does not read it.
        UnitAppearance::FlipState FlipState = UnitAppearance::FlipState::Unchanged;
        // Added to the time for which the state is shown when states take turns.
        float DurationOffset = 0;

        AnimationState() = default;
        explicit AnimationState(std::string_view name) : AnimationName(name) {}
        operator const std::string&() const { return AnimationName; }
        operator std::int32_t() const { return AnimationName; }
        void Fields(FieldVisitor& fields);
    };

    Ref<::Animator> Animator;
    // What shrinks and stretches at a tap.
    Ref<SceneObject> ScalingNode;
    // Of the node when nothing stretches it.
    Vector3 BaseScale{1, 1, 1};
    // States are asked for by triggers and not played directly.
    bool CallWithTriggers = false;
    // Shown while the unit is held up.
    StringHashed OnPauseAnimation;
    bool IsMoving = false;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    const std::vector<AnimationState>& IdleAnimationStates();
    bool IsAnimatorReady() const;
    float speed() const { return _speed; }
    void SetSpeed(float value);

    // ---- Turning ----
    virtual bool Reverted() const = 0;
    virtual void SetReverted(bool value) = 0;
    virtual void TurnToward(const Vector3& position) = 0;
    virtual void TurnToPlayer();

    // ---- What it does ----
    virtual void TriggerState(std::int32_t hash);
    virtual void TriggerState(const std::string& name);
    virtual void OnMove(const Vector3& position, float speed);
    virtual void OnStop();
    using Component::OnPause;
    virtual void OnPause();
    // A number by which the animator varies the idling.
    void StartRandomUpdater();

    // Of the animator's present state, in seconds.
    float CurrentAnimationTime() const;
    virtual float CurrentAnimationTimeLeft() const;
    // Ends with the present state: when its time is over, or precisely when another one begins.
    RoutineHandle WaitForAnim(bool precise);
    // Plays idle states in random order until the routine in the slot is stopped. Whatever was in the slot is
    // stopped.
    static void StartAnimationLoop(UnitAppearance* appearance, Component* owner, RoutineHandle& routine);

    // Puts a copy of the template onto the node, where it pops up.
    static UnitAppearance* Spawn(SceneObject* node, const SceneObject* original);
    static void Despawn(UnitAppearance* appearance);

protected:
    void PlayRandomIdle();

private:
    Routine RandomUpdater();
    Routine AnimWaiter(bool precise);

    std::vector<AnimationState> _idleAnimationStates;
    // Authored as names only. They join the others.
    std::vector<StringHashed> idleAnimationStates;
    float _speed = 0;
    RoutineHandle randomUpdater;
};
template <>
inline constexpr auto enumMembers<UnitAppearance::FlipState> =
    Members<UnitAppearance::FlipState>({{"Unchanged", 0}, {"Right", 1}, {"Left", 2}});
