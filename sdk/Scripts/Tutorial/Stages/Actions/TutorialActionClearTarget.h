#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Forgets the targets.
class TutorialActionClearTarget : public TutorialAction {
public:
    bool ClearEntities = true;
    bool ClearUIs = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
