#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityCollectable;

// Waits until one of the targets was collected.
class TutorialConditionEntityCollected : public TutorialCondition {
protected:
    void Begin() override;
    void End() override;

private:
    void OnCollected(EntityCollectable* entity);
};
