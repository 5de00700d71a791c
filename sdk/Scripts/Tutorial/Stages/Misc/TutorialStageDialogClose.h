#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Closes the window of texts.
class TutorialStageDialogClose : public TutorialAction {
public:
    // A text that was shown only now stays.
    bool Weak = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
