#include "sdk/Scripts/Quests/Steps/QuestLogicAchievementCollect.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Localization/Language.h"

void QuestLogicAchievementCollect::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("AbandonIfNoRewardsActive", AbandonIfNoRewardsActive);
}

void QuestLogicAchievementCollect::OnQuestBegin() {
    Pending("AchievementManager::OnGotReward");
}

void QuestLogicAchievementCollect::OnStart() {
    if (IsTaken) Complete();
}

bool QuestLogicAchievementCollect::ShouldAbandon() {
    if (IsTaken || !AbandonIfNoRewardsActive) return false;
    Pending("AchievementManager::GetDoneAchievementLevel");
    return true;
}

std::optional<QuestLogic::Line> QuestLogicAchievementCollect::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestAchievementCollect"), IsTaken);
}

void QuestLogicAchievementCollect::Show() {
    Pending("AchievementManager::AchievementBuilding");
}

JsonObject QuestLogicAchievementCollect::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    record.Set("d", IsTaken);
    return record;
}

void QuestLogicAchievementCollect::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    IsTaken = JSONHelper::Get(record, "d", false);
}
