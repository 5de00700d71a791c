#include "game/Tovrana/Scripts/Tutorials/TutorialConditionQuestComplete.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionQuestComplete::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Quest", Quest)("ExecuteIfAlreadyComplete", ExecuteIfAlreadyComplete)("ExecuteAfterComplete",
                                                                                 ExecuteAfterComplete);
}

void TutorialConditionQuestComplete::Begin() {
    bool isDone = ExecuteIfAlreadyComplete && Player::Current()->Quests->IsComplete(Quest);
    if (!Quest || isDone) return Complete();
    if (ExecuteAfterComplete)
        ZQQuestManager::OnQuestComplete.Add(this, &TutorialConditionQuestComplete::CheckComplete);
}

void TutorialConditionQuestComplete::End() {
    ZQQuestManager::OnQuestComplete.Remove(this, &TutorialConditionQuestComplete::CheckComplete);
}

void TutorialConditionQuestComplete::CheckComplete(QuestActionsOrder* order) {
    if (order->OwnerQuest == Quest) Complete();
}

std::string TutorialConditionQuestComplete::Autoname() const {
    return TutorialCondition::Autoname() + (Quest ? ": " + Quest->name : "");
}
