#pragma once

#include <cstdint>

#include "engine/motion/Motion.h"
#include "engine/scene/Component.h"

// A component that gets a step in each frame for as long as it has something to play. All of one phase are
// stepped before those of the next, each in the order in which they began.
class MotionComponent : public Component {
public:
    enum class Phase { Animators, Clips, Tweens, Particles };

    // Overriders call this one.
    void OnDisabled() override { EndSteps(); }

protected:
    explicit MotionComponent(Phase phase) : phase(phase) {}

    // Callbacks that run in here may rest, stop or destroy the component.
    virtual void StepMotion(float seconds) = 0;

    // The first step takes no time when it comes in the frame in which the steps begin. Does nothing while
    // the component isn't running, so call it from OnEnabled as well.
    void BeginSteps();
    void EndSteps();

private:
    friend void Motion::Step();

    Phase phase;
    int place = -1;
    std::int64_t firstFrame = 0;
};
