#pragma once

#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionCharacters.h"

class EntityNPC;

// Waits until one of the targets has got what he wished for.
class TutorialConditionCitizenQuestDone : public TutorialConditionCharacters {
protected:
    void Begin() override;
    void End() override;

private:
    void OnSold(EntityNPC*, SharedQuest) { Complete(); }
};
