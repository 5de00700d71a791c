#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Makes the quest's button on the main screen the target.
class TutorialActionShowQuestITem : public TutorialAction {
protected:
    void Begin() override;
};
