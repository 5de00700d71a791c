#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits until the Christmas tree gets a decoration.
class TutorialConditionChristmasTreeUsed : public TutorialCondition {
protected:
    void Begin() override;
};
