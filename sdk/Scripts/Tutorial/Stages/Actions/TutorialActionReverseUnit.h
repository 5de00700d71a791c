#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Mirrors the targets.
class TutorialActionReverseUnit : public TutorialAction {
public:
    bool IsReversed = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
