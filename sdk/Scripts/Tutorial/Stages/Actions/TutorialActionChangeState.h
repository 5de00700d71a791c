#pragma once

#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Puts the targets into a state.
class TutorialActionChangeState : public TutorialAction {
public:
    EntityState NewState = EntityState::NONE;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
