#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Lets the townspeople among the targets think of another wish.
class TutorialActionNPCResetQuest : public TutorialAction {
protected:
    void Begin() override;
};
