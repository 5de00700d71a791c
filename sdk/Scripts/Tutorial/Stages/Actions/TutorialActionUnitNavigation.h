#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Whether the targets keep to the streets as they wander about.
class TutorialActionUnitNavigation : public TutorialAction {
public:
    bool UseNavigator = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
