#include "engine/motion/AnimatorController.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

void AnimatorParameter::Fields(FieldVisitor& fields) {
    fields("name", name)("kind", kind)("value", value);
}

void AnimatorState::Fields(FieldVisitor& fields) {
    fields("name", name)("speed", speed)("layer", layer);
    MotionTimeline::Fields(fields);
}

void AnimatorCondition::Fields(FieldVisitor& fields) {
    fields("parameter", parameter)("comparison", comparison)("value", value);
}

void AnimatorTransition::Fields(FieldVisitor& fields) {
    fields("from", from)("to", to)("conditions", conditions)("leaveAt", leaveAt)("fade", fade);
}

void AnimatorController::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("parameters", parameters)("states", states)("transitions", transitions);
}

void AnimatorController::LookUp() const {
    if (isLookedUp) return;
    isLookedUp = true;
    for (const AnimatorState& state : states) stateHashes.push_back(std::int32_t(Text::Hash(state.name)));
    for (const AnimatorParameter& parameter : parameters) {
        parameterHashes.push_back(std::int32_t(Text::Hash(parameter.name)));
    }
    auto find = [](const std::vector<std::int32_t>& hashes, const std::string& wanted) {
        auto found = std::find(hashes.begin(), hashes.end(), std::int32_t(Text::Hash(wanted)));
        return found == hashes.end() ? -1 : int(found - hashes.begin());
    };
    for (const AnimatorTransition& transition : transitions) {
        Link link{
            &transition, find(stateHashes, transition.from), find(stateHashes, transition.to), {}, false};
        bool isSound = link.to >= 0 && (link.from >= 0 || transition.from.empty());
        for (const AnimatorCondition& condition : transition.conditions) {
            int parameter = find(parameterHashes, condition.parameter);
            link.parameters.push_back(parameter);
            if (parameter < 0) {
                isSound = false;
            } else if (parameters[std::size_t(parameter)].kind == AnimatorParameterKind::Trigger) {
                link.hasTrigger = true;
            }
        }
        if (isSound) {
            links.push_back(std::move(link));
        } else {
            Log::Error("The transition from '" + transition.from + "' to '" + transition.to + "' of " + name +
                       " names a state or parameter that it doesn't have");
        }
    }
}

int AnimatorController::FindParameter(std::int32_t hash) const {
    LookUp();
    auto found = std::find(parameterHashes.begin(), parameterHashes.end(), hash);
    return found == parameterHashes.end() ? -1 : int(found - parameterHashes.begin());
}

int AnimatorController::FindState(std::int32_t hash, int layer) const {
    LookUp();
    for (std::size_t i = 0; i < states.size(); ++i) {
        if (stateHashes[i] == hash && states[i].layer == layer) return int(i);
    }
    return -1;
}

int AnimatorController::FirstState(int layer) const {
    for (std::size_t i = 0; i < states.size(); ++i) {
        if (states[i].layer == layer) return int(i);
    }
    return -1;
}

int AnimatorController::LayerCount() const {
    int count = 0;
    for (const AnimatorState& state : states) count = std::max(count, state.layer + 1);
    return count;
}

const std::vector<AnimatorController::Link>& AnimatorController::Links() const {
    LookUp();
    return links;
}
