#include "engine/motion/Animator.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/motion/AnimatorController.h"
#include "engine/scene/SceneObject.h"

namespace {

bool Holds(const AnimatorCondition& condition, float value) {
    switch (condition.comparison) {
        case Comparison::Is:
            return value == condition.value;
        case Comparison::IsNot:
            return value != condition.value;
        case Comparison::Above:
            return value > condition.value;
        case Comparison::Below:
            return value < condition.value;
    }
    return true;
}

}  // namespace

void Animator::Fields(FieldVisitor& fields) {
    MotionComponent::Fields(fields);
    fields("controller", controller)("speed", speed);
}

void Animator::OnEnabled() {
    if (controller) BeginSteps();
}

void Animator::OnDisabled() {
    MotionComponent::OnDisabled();
    if (!GetObject()->IsActiveInScene()) isPrepared = false;
}

void Animator::SetController(const AnimatorController* value) {
    if (controller == value) return;
    controller = value;
    Rebind();
}

void Animator::Rebind() {
    isPrepared = false;
    BeginSteps();
}

void Animator::Prepare() const {
    if (isPrepared) return;
    isPrepared = true;
    values.clear();
    // The old poses stay, to lead back from.
    std::size_t count = controller ? std::size_t(controller->LayerCount()) : 0;
    if (layers.size() < count) layers.resize(count);
    for (std::size_t i = 0; i < layers.size(); ++i) {
        Layer& layer = layers[i];
        layer.state = i < count ? controller->FirstState(int(i)) : -1;
        layer.head = {};
        layer.fade = layer.fadeLength = 0;
        layer.isPoseOld = true;
        layer.run = ++runs;
    }
    if (!controller) return;
    for (const AnimatorParameter& parameter : controller->parameters) values.push_back(parameter.value);
}

// ---- States ----

void Animator::CrossFade(AnimatorName name, float seconds, int layer, float time) {
    if (!controller) return;
    Prepare();
    int first = std::max(layer, 0);
    int last = layer < 0 ? int(layers.size()) - 1 : std::min(layer, int(layers.size()) - 1);
    for (int i = first; i <= last; ++i) {
        int state = controller->FindState(name.hash, i);
        if (state < 0) continue;
        Layer& found = layers[std::size_t(i)];
        if (state == found.state && time < 0) return;
        Begin(found, state, controller->states[std::size_t(state)].At(time), seconds);
        return;
    }
}

void Animator::Begin(Layer& layer, int state, Playhead head, float fade) {
    layer.state = state;
    layer.head = head;
    layer.fade = 0;
    layer.fadeLength = fade;
    layer.isPoseOld = true;
    layer.run = ++runs;
    BeginSteps();
}

bool Animator::HasState(AnimatorName state, int layer) const {
    return controller && controller->FindState(state.hash, layer) >= 0;
}

int Animator::LayerCount() const {
    return controller ? controller->LayerCount() : 0;
}

const Animator::Layer* Animator::FindLayer(int layer) const {
    Prepare();
    if (layer < 0 || layer >= int(layers.size()) || layers[std::size_t(layer)].state < 0) return nullptr;
    return &layers[std::size_t(layer)];
}

const std::string& Animator::StateName(int layer) const {
    static const std::string none;
    const Layer* found = FindLayer(layer);
    return found ? controller->states[std::size_t(found->state)].name : none;
}

std::int32_t Animator::StateHash(int layer) const {
    return FindLayer(layer) ? AnimatorName(StateName(layer)).hash : 0;
}

float Animator::StateLength(int layer) const {
    const Layer* found = FindLayer(layer);
    if (!found) return 0;
    const AnimatorState& state = controller->states[std::size_t(found->state)];
    return state.speed > 0 ? state.Length() / state.speed : state.Length();
}

float Animator::StateProgress(int layer) const {
    const Layer* found = FindLayer(layer);
    return found ? controller->states[std::size_t(found->state)].Progress(found->head) : 0;
}

// ---- Parameters ----

bool Animator::HasParameter(AnimatorName name) const {
    return controller && controller->FindParameter(name.hash) >= 0;
}

void Animator::Set(AnimatorName name, float value) {
    int index = controller ? controller->FindParameter(name.hash) : -1;
    if (index < 0) return;
    Prepare();
    values[std::size_t(index)] = value;
    BeginSteps();
}

float Animator::Get(AnimatorName name) const {
    int index = controller ? controller->FindParameter(name.hash) : -1;
    if (index < 0) return 0;
    Prepare();
    return values[std::size_t(index)];
}

// ---- Steps ----

void Animator::Advance(float seconds) {
    Prepare();
    // An event may end or replace everything. Steps by hand may also come before the component runs.
    bool wasRunning = IsRunning();
    for (std::size_t i = 0; i < layers.size() && isPrepared; ++i) {
        if (layers[i].state >= 0) AdvanceLayer(i, seconds * std::max(speed, 0.0f));
        if (IsRunning() != wasRunning) return;
    }
    Prepare();
    for (std::size_t i = 0; i < layers.size(); ++i) {
        Layer& layer = layers[i];
        static const std::vector<MotionTrack> none;
        const AnimatorState* state =
            layer.state < 0 ? nullptr : &controller->states[std::size_t(layer.state)];
        if (layer.isPoseOld) {
            layer.isPoseOld = false;
            layer.pose.Begin(GetObject(), state ? state->tracks : none);
        }
        layer.pose.Write(layer.head.time, layer.fadeLength > 0 ? layer.fade / layer.fadeLength : 1);
        // It may have activated somebody who reset the animator or gave it another controller.
        if (!isPrepared) return;
    }
    if (IsResting()) EndSteps();
}

void Animator::AdvanceLayer(std::size_t index, float seconds) {
    // States of no length that lead to each other must not hold up the frame.
    for (int changes = 0; changes < 32; ++changes) {
        Layer& layer = layers[index];
        const AnimatorState& state = controller->states[std::size_t(layer.state)];
        float part = seconds;
        int next = -1;
        if (layer.fade < layer.fadeLength) {
            part = std::min(seconds, layer.fadeLength - layer.fade);
            layer.fade = part < seconds ? layer.fadeLength : layer.fade + part;
        } else {
            next = FindTransition(layer, int(index), part);
        }
        int run = layer.run;
        bool wasRunning = IsRunning();
        float left = part * std::max(state.speed, 0.0f);
        while (const MotionEvent* event = state.Advance(layer.head, left)) {
            event->Send(GetObject());
            // It may have played another state, or ended or reset the whole animator.
            if (!isPrepared || IsRunning() != wasRunning || layers[index].run != run) return;
        }
        seconds -= part;
        if (next >= 0) {
            const AnimatorController::Link& link = controller->Links()[std::size_t(next)];
            for (int parameter : link.parameters) {
                if (controller->parameters[std::size_t(parameter)].kind == AnimatorParameterKind::Trigger) {
                    values[std::size_t(parameter)] = 0;
                }
            }
            Begin(layer, link.to, {}, link.transition->fade);
        } else if (seconds <= 0) {
            return;
        }
    }
}

int Animator::FindTransition(const Layer& layer, int index, float& seconds) const {
    const AnimatorState& state = controller->states[std::size_t(layer.state)];
    auto holds = [this](const AnimatorController::Link& link) {
        for (std::size_t i = 0; i < link.parameters.size(); ++i) {
            float value = values[std::size_t(link.parameters[i])];
            if (!Holds(link.transition->conditions[i], value)) return false;
        }
        return true;
    };
    // How long it takes to get to a place in the state.
    auto timeUntil = [&](float share) {
        float length = state.Length();
        float way = share * length - layer.head.time;
        if (way < 0) way = state.loops ? way + length * std::ceil(-way / length) : 0;
        return way == 0 ? 0 : state.speed > 0 ? way / state.speed : Maths::Infinity;
    };

    int found = -1;
    const std::vector<AnimatorController::Link>& links = controller->Links();
    for (std::size_t i = 0; i < links.size(); ++i) {
        const AnimatorController::Link& link = links[i];
        if (controller->states[std::size_t(link.to)].layer != index) continue;
        if (link.from >= 0 ? link.from != layer.state : link.to == layer.state && !link.hasTrigger) continue;
        if (!holds(link)) continue;
        float leaveAt = link.transition->leaveAt;
        if (leaveAt < 0 && link.parameters.empty()) leaveAt = 1;
        float wait = leaveAt < 0 ? 0 : timeUntil(leaveAt);
        if (wait < seconds || (wait == seconds && found < 0)) {
            seconds = wait;
            found = int(i);
        }
    }
    return found;
}

// Nothing more happens by itself: only a call can change what plays.
bool Animator::IsResting() const {
    for (std::size_t i = 0; i < layers.size(); ++i) {
        const Layer& layer = layers[i];
        if (layer.state < 0) continue;
        if (layer.isPoseOld || layer.fade < layer.fadeLength) return false;
        float anyTime = Maths::Infinity;
        if (!controller->states[std::size_t(layer.state)].IsOver(layer.head)) return false;
        if (FindTransition(layer, int(i), anyTime) >= 0) return false;
    }
    return true;
}
