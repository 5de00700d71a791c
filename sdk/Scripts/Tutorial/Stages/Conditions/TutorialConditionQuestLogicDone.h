#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class QuestLogic;

// Waits until a step of a quest is done.
class TutorialConditionQuestLogicDone : public TutorialCondition {
public:
    Ref<QuestLogic> Target;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void Check();
};
