#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionPortQuestDone.h"

#include <algorithm>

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
    if (std::ranges::any_of(mng->ActiveQuests, &QuestInfo::ready)) return Complete();
    if (!addLacking) return;
    if (mng->ActiveQuests.empty()) return Log::Error("No active quests for " + mng->GetNameFull());
    // What comes now leads here again.
    addLacking = false;
    _QuestHelper::GiveLacking(*mng->ActiveQuests[0]);
    Check();
}

void TutorialConditionPortQuestDone::End() {
    Player::Current()->Items->ItemsUpdatedEvent.Remove(this, &TutorialConditionPortQuestDone::OnItems);
    if (mng) mng->OnQuestNew.Remove(this, &TutorialConditionPortQuestDone::OnQuest);
}
