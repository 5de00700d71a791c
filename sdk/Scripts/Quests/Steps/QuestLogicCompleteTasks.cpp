#include "sdk/Scripts/Quests/Steps/QuestLogicCompleteTasks.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicCompleteTasks::Fields(FieldVisitor& fields) {
    QuestLogicCounter::Fields(fields);
    fields("Target", Target)("Count", Count)("IgnoreTimeouts", IgnoreTimeouts)("ShowProgress", ShowProgress);
}

void QuestLogicCompleteTasks::OnQuestBegin() {
    TaskManagerBasic::OnGlobalQuestComplete.Add(this, &QuestLogicCompleteTasks::CheckComplete);
    if (IgnoreTimeouts) EntityNPC::OnGlobalSold.Add(this, &QuestLogicCompleteTasks::Refresh);
}

void QuestLogicCompleteTasks::OnEnd() {
    TaskManagerBasic::OnGlobalQuestComplete.Remove(this, &QuestLogicCompleteTasks::CheckComplete);
    EntityNPC::OnGlobalSold.Remove(this, &QuestLogicCompleteTasks::Refresh);
}

void QuestLogicCompleteTasks::Refresh(EntityNPC* visitor, SharedQuest) {
    const SharedQuest& next = visitor->CurrentQuest();
    if (!IsPlaying() || !next || next->OwnerID != Target->id) return;
    visitor->TryCompleteQuest();
    if (progress < Count) visitor->TrySendToQuest(false);
}

void QuestLogicCompleteTasks::CheckComplete(TaskManagerBasic*, SharedQuest order) {
    if (order && order->OwnerID == Target->id) Advance();
}

std::optional<QuestLogic::Line> QuestLogicCompleteTasks::GetObjectivesInfo() {
    std::string text = Language::Get("QuestCompleteTasks", {Extensions::CapitalLocalize(Target->name)});
    if (ShowProgress) return Line(this, text, progress, Count, Target->icon);
    return Line(this, text, progress >= Count, Target->icon);
}

void QuestLogicCompleteTasks::Show() {
    EntitiesController& town = *::Player::Active()->Entities;
    auto isOurs = [this](const SharedQuest& order) { return order && order->OwnerID == Target->id; };
    for (EntityNPC* visitor : town.GetEntities<EntityNPC>()) {
        if (isOurs(visitor->CurrentQuest())) return ShowObject(visitor, false);
    }
    auto mermaid = town.GetEntity<EntityCutsceneMermaid>();
    if (mermaid && isOurs(mermaid->CurrentQuest())) ShowObject(mermaid, false);
}

std::string QuestLogicCompleteTasks::GetObjectivesCorrect() const {
    return Target ? "" : "Target is not specified";
}
