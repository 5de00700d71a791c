#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class EntityPort;

// Has the target port's ship come in with pay, and waits for it.
class TutorialActionStartShip : public TutorialAction {
protected:
    void Begin() override;
    void End() override;

private:
    Ref<EntityPort> port;
};
