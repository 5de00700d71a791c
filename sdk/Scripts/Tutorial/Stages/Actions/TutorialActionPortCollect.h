#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class EntityPort;

// Waits until the player has taken the pay that the target port's ship has brought.
class TutorialActionPortCollect : public TutorialAction {
protected:
    void Begin() override;
    void End() override;

private:
    Ref<EntityPort> port;
};
