#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Animator;

// Plays one of the states "1", "2" and so on, and after a while another.
class RandomAnimatorController : public Component {
public:
    Ref<Animator> myAnimator;
    float timeDelay = 8;
    // One more than there are states.
    int maxAnimCount = 5;

    void Fields(FieldVisitor& fields) override;
    void Start() override;

private:
    Routine StartRandomAnimation();
};
