#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits until the player holds what one of the targets wishes for.
class TutorialConditionQuestDone : public TutorialCondition {
protected:
    void Begin() override;
};
