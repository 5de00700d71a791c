#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Whether the animals' window shows only for feeding.
class TutorialActionBlockCollect : public TutorialAction {
public:
    bool IsBlocked = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
