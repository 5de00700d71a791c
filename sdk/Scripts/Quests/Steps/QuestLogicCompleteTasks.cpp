#include "sdk/Scripts/Quests/Steps/QuestLogicCompleteTasks.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void QuestLogicCompleteTasks::Fields(FieldVisitor& fields) {
    QuestLogicCounter::Fields(fields);
    fields("Target", Target)("Count", Count)("IgnoreTimeouts", IgnoreTimeouts)("ShowProgress", ShowProgress);
}

void QuestLogicCompleteTasks::OnQuestBegin() {
    TaskManagerBasic::OnGlobalQuestComplete.Add(this, &QuestLogicCompleteTasks::CheckComplete);
    if (IgnoreTimeouts) Pending("EntityNPC::OnGlobalSold");
}

void QuestLogicCompleteTasks::OnEnd() {
    TaskManagerBasic::OnGlobalQuestComplete.Remove(this, &QuestLogicCompleteTasks::CheckComplete);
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
    Pending("EntityNPC::Quest");
}
