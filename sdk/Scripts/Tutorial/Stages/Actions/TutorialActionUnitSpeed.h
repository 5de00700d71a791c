#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// How fast the targets walk.
class TutorialActionUnitSpeed : public TutorialAction {
public:
    float Speed = 1;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
