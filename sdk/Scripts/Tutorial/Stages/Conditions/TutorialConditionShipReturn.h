#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityPort;

// Waits for the ship.
class TutorialConditionShipReturn : public TutorialCondition {
protected:
    void Begin() override;
    void End() override;

private:
    Ref<EntityPort> port;
};
