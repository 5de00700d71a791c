#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"

// A stage that waits for something.
class TutorialCondition : public TutorialStage {
public:
    int GetCost() const override { return 1; }
};
