#pragma once

#include <functional>

#include "engine/scene/Component.h"

// Stands beside an animator: a moment of its animation calls whoever waits for it.
class AnimationEventPasser : public Component {
public:
    // It is called by the first one only.
    bool singleUse = false;
    std::function<void()> OnAnimationEvent;

    void Fields(FieldVisitor& fields) override;
    void SendAnimationEvent();
};
