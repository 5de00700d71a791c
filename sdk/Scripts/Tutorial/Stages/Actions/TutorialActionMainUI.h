#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Shows or hides the main interface.
class TutorialActionMainUI : public TutorialAction {
public:
    bool Show = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
