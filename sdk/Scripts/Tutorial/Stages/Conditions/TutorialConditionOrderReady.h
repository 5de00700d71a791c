#pragma once

#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

// Waits until a reward lies ready at the board among the targets.
class TutorialConditionOrderReady : public TutorialCondition {
public:
    // Its carrier must be back.
    bool RequiredAvailable = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void Check();
    void OnQuestComplete(EntityBoard*, SharedQuest) { Check(); }

    Ref<EntityBoard> target;
};
