#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionPortQuestDone.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionPortQuestDone::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("ContinueIfAlreadyDone", ContinueIfAlreadyDone)("ManagerType", ManagerType)("AddLackingItems",
                                                                                       AddLackingItems);
}

void TutorialConditionPortQuestDone::Begin() {
    const ClassInfo* type = ManagerType;
    mng = type ? dynamic_cast<TaskManagerBasic*>(Player::Current()->GetComponent(*type)) : nullptr;
    if (!mng) {
        Log::Error("There is no order book " + ManagerType.ToString());
        return Complete();
    }
    addLacking = AddLackingItems;
    Player::Current()->Items->ItemsUpdatedEvent.Add(this, &TutorialConditionPortQuestDone::OnItems);
    mng->OnQuestNew.Add(this, &TutorialConditionPortQuestDone::OnQuest);
    if (ContinueIfAlreadyDone) Check();
}

void TutorialConditionPortQuestDone::Check() {
    if (!mng || !mng->IsReady() || IsComplete()) return;
    if (_QuestHelper::IsOneReady(mng->ActiveQuests, addLacking, mng->GetNameFull())) Complete();
}

void TutorialConditionPortQuestDone::End() {
    Player::Current()->Items->ItemsUpdatedEvent.Remove(this, &TutorialConditionPortQuestDone::OnItems);
    if (mng) mng->OnQuestNew.Remove(this, &TutorialConditionPortQuestDone::OnQuest);
}
