#pragma once

#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

class Animator;
class BoxCollider;
class ClearableObject;

// The animator of a piece has a state with each of these names.
enum class ClearState : std::uint8_t { Uncleared, Clearing, ClearingEnd, Cleared };
template <>
inline constexpr auto enumMembers<ClearState> =
    Members<ClearState>({{"Uncleared", 0}, {"Clearing", 1}, {"ClearingEnd", 2}, {"Cleared", 3}});

// A piece of an obstacle, which wears off while the player rubs it.
class ClearableObjectItem : public Component {
public:
    Ref<Animator> anims;
    Ref<ClearableObject> Owner;
    // Touchable only while the player clears the obstacle.
    Ref<BoxCollider> Collider;
    // The piece, its state before and its state now.
    Event<ClearableObjectItem*, ClearState, ClearState> OnStateChanged;
    // From 1 down to 0.
    float Life = 1;
    float DamagePerSecond = 1;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

    ClearState State() const { return state; }
    void SetState(ClearState value);
    bool IsStanding() const { return state < ClearState::ClearingEnd; }

private:
    ClearState state = ClearState::Uncleared;
};
