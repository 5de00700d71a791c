#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"

#include "engine/base/Log.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Database/ComponentFilter.h"
#include "sdk/Scripts/Database/FilterDatabase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/User/Player.h"

void EntityCutsceneMermaid::Init() {
    EntityStatic::Init();
    IsTemporary = false;
    auto* filter = Filter::GetLocals<FilterDatabaseLocalData>(EntityData());
    if (!filter) return Log::Error("EntityCustomer must have filter of type FilterDatabase");
    Generator = dynamic_cast<const TaskData*>(filter->Entry());
}

void EntityCutsceneMermaid::OnViewEnable() {
    EntityStatic::OnViewEnable();
    TakeQuest();
}

bool EntityCutsceneMermaid::CanTakeQuest() const {
    return !Quest && ViewObject && GetPlayer()->Tasks->GotPremade(Generator);
}

void EntityCutsceneMermaid::TakeQuest() {
    if (CanTakeQuest()) Quest = MakeQuest();
}

void EntityCutsceneMermaid::GiveQuest(const SharedQuest& quest) {
    if (!quest) return TakeQuest();
    Quest = quest;
}

SharedQuest EntityCutsceneMermaid::MakeQuest() {
    SharedQuest order = GetPlayer()->Tasks->AddRequest(Generator);
    StartRoutine(ViewObject, Remind());
    return order;
}

Routine EntityCutsceneMermaid::Remind() {
    co_await NextFrame();
    if (Quest) OnQuestRemind(this, Quest);
}

void EntityCutsceneMermaid::CompleteQuest() {
    if (!Quest) return;
    GetPlayer()->Tasks->QuestComplete(Quest);
    TakeReward();
    Quest = nullptr;
    TakeQuest();
}

void EntityCutsceneMermaid::TakeReward() {
    for (const SharedReward& reward : Quest->rewards)
        reward->Give(ViewGameObject(), GetRewardVisibility(*reward));
}

DisplayType EntityCutsceneMermaid::GetRewardVisibility(const QuestReward& reward) const {
    return reward.IsHidden() ? DisplayType::DoNotShow : DisplayType::Popup;
}
