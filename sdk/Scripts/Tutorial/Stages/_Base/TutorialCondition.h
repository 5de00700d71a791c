#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"

// A stage that waits for something.
class TutorialCondition : public TutorialStage {
public:
    int GetCost() const override { return 1; }

protected:
    // There were targets, and the player was quicker than the lesson.
    bool AreTargetsGone() const { return !Owner->Targets().empty() && LivingTargets().empty(); }
    // What it waits for can only come from these: it is over when the last of them is gone.
    void CompleteWithout(EntityList entities);

private:
    Subscription departures;
};
