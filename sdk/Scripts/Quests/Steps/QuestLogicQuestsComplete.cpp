#include "sdk/Scripts/Quests/Steps/QuestLogicQuestsComplete.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Bubbles/Icons.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicQuestsComplete::Fields(FieldVisitor& fields) {
    QuestLogicCounter::Fields(fields);
    fields("Type", Type)("Count", Count);
}

std::string QuestLogicQuestsComplete::Autoname() const {
    return "CompleteQuests: " + std::string(NameOf(Type)) + " x " + std::to_string(Count);
}

void QuestLogicQuestsComplete::OnQuestBegin() {
    QuestLogicCounter::OnQuestBegin();
    TaskManagerBasic::OnGlobalQuestComplete.Add(this, &QuestLogicQuestsComplete::CompleteCheck);
}

void QuestLogicQuestsComplete::OnEnd() {
    TaskManagerBasic::OnGlobalQuestComplete.Remove(this, &QuestLogicQuestsComplete::CompleteCheck);
}

void QuestLogicQuestsComplete::CompleteCheck(TaskManagerBasic*, SharedQuest order) {
    if (order && order->type == Type) Advance();
}

std::optional<QuestLogic::Line> QuestLogicQuestsComplete::GetObjectivesInfo() {
    return Line(this, Title("QuestCompleteQuests", NameOf(Type)), progress, Count,
                Extensions::GetSprite(Icons::citizen), Language::Get("QuestCompleteQuests_hint"));
}

void QuestLogicQuestsComplete::Show() {
    if (Type == QuestType::Boat)
        return ShowObject(::Player::Current()->Entities->GetEntity<EntityPort>(), false);
    ShowObject(::Player::Current()->Tasks->GetTarget(nullptr), false);
}
