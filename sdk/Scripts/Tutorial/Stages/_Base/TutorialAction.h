#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"

// A stage that does something, as a rule at once.
class TutorialAction : public TutorialStage {
public:
    int GetCost() const override { return 0; }
};
