#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Points at parts of the window with a board's orders.
class TutorialActionTargetUIOrders : public TutorialAction {
public:
    bool SendButton = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
