#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Finishes all that the targets make.
class TutorialActionJobComplete : public TutorialAction {
public:
    // The player gets the products at once.
    bool CollectDrop = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
