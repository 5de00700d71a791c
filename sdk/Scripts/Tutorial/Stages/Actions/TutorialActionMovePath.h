#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Sends the targets along a path.
class TutorialActionMovePath : public TutorialAction {
public:
    bool FirstTargetOnly = true;
    bool WaitForComplete = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
