#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class TutorialPrefab;

// Waits until a step of a quest is done.
class TutorialConditionQuestLogicDone : public TutorialCondition {
public:
    Ref<TutorialPrefab> Target;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
