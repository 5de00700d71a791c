#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits for the ship.
class TutorialConditionShipReturn : public TutorialCondition {
protected:
    void Begin() override;
};
