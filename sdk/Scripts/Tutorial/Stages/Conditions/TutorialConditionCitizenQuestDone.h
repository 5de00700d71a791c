#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits until one of the targets has got what he wished for.
class TutorialConditionCitizenQuestDone : public TutorialCondition {
protected:
    void Begin() override;
};
