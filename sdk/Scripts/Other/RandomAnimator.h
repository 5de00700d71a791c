#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Gives the animator beside it another "random" number now and then, and with it the trigger "switch".
class RandomAnimator : public Component {
public:
    // Seconds, at least 2; each pause is a little different.
    float triggerInterval = 2;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

private:
    Routine Vary();
};
