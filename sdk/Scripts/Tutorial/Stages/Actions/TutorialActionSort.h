#pragma once

#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTarget.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Puts the targets in an order.
class TutorialActionSort : public TutorialAction {
public:
    TutorialActionSetTarget::OrderType Order = TutorialActionSetTarget::OrderType::CameraDistance;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
