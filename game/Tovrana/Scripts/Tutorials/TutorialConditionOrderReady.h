#pragma once

#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityBoard;

// Waits until a board has a reward for the player.
class TutorialConditionOrderReady : public TutorialCondition {
public:
    // ... and its carrier is there with it.
    bool RequiredAvailable = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void Check();
    void OnOrder(EntityBoard*, SharedQuest) { Check(); }

    Ref<EntityBoard> target;
};
