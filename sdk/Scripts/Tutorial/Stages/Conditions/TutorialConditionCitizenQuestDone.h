#pragma once

#include <vector>

#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityNPC;

// Waits for something about the characters among the targets. The base of both such conditions.
class TutorialConditionCharacters : public TutorialCondition {
protected:
    // False, and complete, when there are none.
    bool FindCharacters();

    std::vector<Ref<EntityNPC>> characters;
};

// Waits until one of the targets has got what he wished for.
class TutorialConditionCitizenQuestDone : public TutorialConditionCharacters {
protected:
    void Begin() override;
    void End() override;

private:
    void OnSold(EntityNPC*, SharedQuest) { Complete(); }
};
