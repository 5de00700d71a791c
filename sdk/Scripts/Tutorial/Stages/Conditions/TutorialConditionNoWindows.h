#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits until no window is in the way, and no finger is down.
class TutorialConditionNoWindows : public TutorialCondition {
public:
    bool IgnoreDrag = true;
    bool IgnorePopup = true;
    bool IgnoreRestrictions = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
