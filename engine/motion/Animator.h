#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"
#include "engine/motion/AnimatedPose.h"
#include "engine/motion/MotionComponent.h"
#include "engine/motion/MotionTimeline.h"

class AnimatorController;

// A state or parameter, named by its text or by the text's hash.
struct AnimatorName {
    AnimatorName(std::int32_t hash) : hash(hash) {}
    AnimatorName(std::string_view text) : hash(std::int32_t(Text::Hash(text))) {}
    AnimatorName(const std::string& text) : AnimatorName(std::string_view(text)) {}
    AnimatorName(const char* text) : AnimatorName(std::string_view(text)) {}

    std::int32_t hash;
};

// Plays the states of a controller on its object and those below it. Names that the controller doesn't have
// are passed over. Disabling only the component halts it; when the object is deactivated it returns to its
// first states and parameters, and what is played or set from then on holds for the next activation.
class Animator : public MotionComponent {
public:
    static constexpr float goOn = -1;

    Animator() : MotionComponent(Phase::Animators) {}

    // 0 halts it.
    float speed = 1;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    const AnimatorController* GetController() const { return controller; }
    // Another one than before starts from its beginning. None is allowed.
    void SetController(const AnimatorController* value);

    // ---- States ----
    // Without a time a state that is playing already goes on as it is. Times are shares of the state's
    // length. Without a layer the first one that has such a state is meant.
    void Play(AnimatorName state, int layer = -1, float time = goOn) { CrossFade(state, 0, layer, time); }
    void CrossFade(AnimatorName state, float seconds, int layer = -1, float time = goOn);
    bool HasState(AnimatorName state, int layer = 0) const;
    int LayerCount() const;
    // Of the state that plays, or is being faded to; 0 when there is none. The length is in seconds at the
    // state's own speed.
    std::int32_t StateHash(int layer = 0) const;
    const std::string& StateName(int layer = 0) const;
    float StateLength(int layer = 0) const;
    // From 0 to 1; in a loop it grows by one more with each further pass.
    float StateProgress(int layer = 0) const;
    // In seconds, until it has played once.
    float StateTimeLeft(int layer = 0) const { return StateLength(layer) * (1 - StateProgress(layer)); }

    // ---- Parameters ----
    bool HasParameter(AnimatorName name) const;
    void SetFloat(AnimatorName name, float value) { Set(name, value); }
    void SetInteger(AnimatorName name, int value) { Set(name, float(value)); }
    void SetBool(AnimatorName name, bool value) { Set(name, value); }
    // Stays set until a transition uses it up.
    void SetTrigger(AnimatorName name) { Set(name, 1); }
    void ResetTrigger(AnimatorName name) { Set(name, 0); }
    float GetFloat(AnimatorName name) const { return Get(name); }
    bool GetBool(AnimatorName name) const { return Get(name) != 0; }

    // Back to the first states and parameters. What was moved returns to its place with the next step.
    void Rebind();
    // Steps by hand, so that a change shows at once.
    void Advance(float seconds);

private:
    struct Layer {
        // -1 when the layer has none.
        int state = -1;
        Playhead head;
        float fade = 0;
        float fadeLength = 0;
        bool isPoseOld = true;
        // Differs each time a state is begun, in all layers.
        int run = 0;
        AnimatedPose pose;
    };

    void StepMotion(float seconds) override { Advance(seconds); }
    void Prepare() const;
    void Set(AnimatorName name, float value);
    float Get(AnimatorName name) const;
    const Layer* FindLayer(int layer) const;
    void Begin(Layer& layer, int state, Playhead head, float fade);
    void AdvanceLayer(std::size_t index, float seconds);
    // The first transition that comes within `seconds`, which become the time until then.
    int FindTransition(const Layer& layer, int index, float& seconds) const;
    bool IsResting() const;

    const AnimatorController* controller = nullptr;
    // Both belong to the controller they were made for. Made on first use, for calls may come before the
    // object wakes. Layers may be added while one of them writes its pose, so each must stay where it is.
    mutable std::deque<Layer> layers;
    mutable std::vector<float> values;
    mutable bool isPrepared = false;
    mutable int runs = 0;
};
