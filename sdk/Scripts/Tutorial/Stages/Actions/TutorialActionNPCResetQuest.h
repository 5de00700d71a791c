#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Takes back what lessons made the townspeople among the targets wish for. Wishes of their own stay.
class TutorialActionNPCResetQuest : public TutorialAction {
protected:
    void Begin() override;
};
