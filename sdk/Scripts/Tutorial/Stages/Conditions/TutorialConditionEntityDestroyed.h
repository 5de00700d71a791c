#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityBase;

// Waits until one of the targets is gone.
class TutorialConditionEntityDestroyed : public TutorialCondition {
protected:
    void Begin() override;
    void End() override;

private:
    void OnDestroyed(EntityBase* entity, bool isClearing);
};
