#pragma once

#include <cstdint>

#include "engine/content/DataAsset.h"
#include "engine/motion/MotionTimeline.h"

enum class AnimatorParameterKind { Float = 1, Int = 3, Bool = 4, Trigger = 9 };
template <>
inline constexpr auto enumMembers<AnimatorParameterKind> =
    Members<AnimatorParameterKind>({{"Float", 1}, {"Int", 3}, {"Bool", 4}, {"Trigger", 9}});

struct AnimatorParameter {
    std::string name;
    AnimatorParameterKind kind = AnimatorParameterKind::Float;
    // At the start. Flags and triggers are 1 when set.
    float value = 0;

    void Fields(FieldVisitor& fields);
};

struct AnimatorState : MotionTimeline {
    std::string name;
    float speed = 1;
    // Layers play side by side; a higher one wins where both move the same thing.
    int layer = 0;

    void Fields(FieldVisitor& fields);
};

enum class Comparison { Is, IsNot, Above, Below };
template <>
inline constexpr auto enumMembers<Comparison> =
    Members<Comparison>({{"Is", 0}, {"IsNot", 1}, {"Above", 2}, {"Below", 3}});

struct AnimatorCondition {
    std::string parameter;
    Comparison comparison = Comparison::Is;
    float value = 1;

    void Fields(FieldVisitor& fields);
};

struct AnimatorTransition {
    // Empty: from any other state of the layer, and with a trigger also from the state itself.
    std::string from;
    std::string to;
    // All must hold. The triggers among them are used up.
    std::vector<AnimatorCondition> conditions;
    // The place in the state, as a share of its length, at which it may be left; below 0 it may be left at
    // any time. A transition without conditions always waits, for the end if nothing else is said.
    float leaveAt = -1;
    // Seconds over which the poses blend. No other transition comes meanwhile.
    float fade = 0;

    void Fields(FieldVisitor& fields);
};

// The states of an animator, and what leads from one to the next. The first state of each layer is the one in
// which it begins.
class AnimatorController : public DataAsset {
public:
    std::vector<AnimatorParameter> parameters;
    std::vector<AnimatorState> states;
    // The first that applies wins.
    std::vector<AnimatorTransition> transitions;

    void Fields(FieldVisitor& fields) override;

    // -1 when there is none.
    int FindParameter(std::int32_t hash) const;
    int FindState(std::int32_t hash, int layer) const;
    int FirstState(int layer) const;
    int LayerCount() const;

    // A transition whose names have been looked up.
    struct Link {
        const AnimatorTransition* transition;
        int from;  // -1 is any
        int to;
        std::vector<int> parameters;
        bool hasTrigger;
    };
    const std::vector<Link>& Links() const;

private:
    void LookUp() const;

    // Built on first use; authored data doesn't change after that.
    mutable std::vector<std::int32_t> stateHashes;
    mutable std::vector<std::int32_t> parameterHashes;
    mutable std::vector<Link> links;
    mutable bool isLookedUp = false;
};
