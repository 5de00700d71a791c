#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class Animator;

// Waits until the first animated target has played its present animation to the end.
class TutorialActionWaitForAnim : public TutorialAction {
protected:
    void Begin() override;
    void End() override;

private:
    Routine WaitFor(Ref<Animator> animator);
};
