#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Hides the daily chest among the targets, or shows it again.
class TutorialActionEntityDailyToggle : public TutorialAction {
public:
    bool IsHidden = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
