#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Shows or hides the pointers of its lesson or quest.
class QuestActionsArrowsEnable : public TutorialAction {
public:
    bool IsVisible = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
