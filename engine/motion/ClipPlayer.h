#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/motion/AnimatedPose.h"
#include "engine/motion/MotionComponent.h"
#include "engine/motion/MotionTimeline.h"

class AnimationClip;

// Plays one clip at a time on its object. While the object or the component is off, the clip waits and then
// goes on, so that its end always comes, unless another clip is played or Stop is called first.
class ClipPlayer : public MotionComponent {
public:
    ClipPlayer() : MotionComponent(Phase::Clips) {}

    std::vector<const AnimationClip*> clips;
    // Plays the first clip whenever it is enabled.
    bool playsByItself = false;
    float speed = 1;

    // With the clip's title, once, after its last event and in its last pose. Clips that loop have no end.
    Event<const std::string&> onFinish;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

    // From the beginning, even when it plays already. False when there is no such clip; what plays then goes
    // on.
    bool Play(std::string_view title) { return CrossFade(title, 0); }
    bool CrossFade(std::string_view title, float seconds);
    // Leaves everything where it is.
    void Stop();
    // Puts everything back to where it was before the first clip.
    void Rest();

    bool HasClip(std::string_view title) const { return Find(title) != nullptr; }
    bool IsPlaying() const { return clip != nullptr; }

private:
    void StepMotion(float seconds) override;
    const AnimationClip* Find(std::string_view title) const;

    // None when nothing plays.
    const AnimationClip* clip = nullptr;
    Playhead head;
    float fade = 0;
    float fadeLength = 0;
    bool isPoseOld = false;
    int run = 0;
    AnimatedPose pose;
};
