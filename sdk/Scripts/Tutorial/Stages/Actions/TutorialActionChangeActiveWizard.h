#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Whether the trader moves.
class TutorialActionChangeActiveWizard : public TutorialAction {
public:
    bool active = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
