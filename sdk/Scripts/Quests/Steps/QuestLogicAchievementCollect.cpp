#include "sdk/Scripts/Quests/Steps/QuestLogicAchievementCollect.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicAchievementCollect::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("AbandonIfNoRewardsActive", AbandonIfNoRewardsActive);
}

void QuestLogicAchievementCollect::OnQuestBegin() {
    Subscribe();
}

void QuestLogicAchievementCollect::OnStart() {
    // Perhaps none is left to take.
    IsTaken = IsTaken ||
              std::ranges::all_of(::Player::Current()->Achievements->Achivements, &Achievement::RewardDone);
    if (IsTaken) return Complete();
    Subscribe();
}

void QuestLogicAchievementCollect::Subscribe() {
    ::Player::Current()->Achievements->OnGotReward.Remove(this, &QuestLogicAchievementCollect::RewardTaken);
    ::Player::Current()->Achievements->OnGotReward.Add(this, &QuestLogicAchievementCollect::RewardTaken);
}

void QuestLogicAchievementCollect::RewardTaken(Achievement*) {
    IsTaken = true;
    OnProgressUpdate();
    Complete();
}

void QuestLogicAchievementCollect::OnEnd() {
    QuestLogic::OnEnd();
    ::Player::Current()->Achievements->OnGotReward.Remove(this, &QuestLogicAchievementCollect::RewardTaken);
}

bool QuestLogicAchievementCollect::ShouldAbandon() {
    if (IsTaken || !AbandonIfNoRewardsActive) return false;
    return ::Player::Current()->Achievements->GetDoneAchievementLevel() < 0;
}

std::optional<QuestLogic::Line> QuestLogicAchievementCollect::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestAchievementCollect"), IsTaken,
                ::Player::Current()->Achievements->BuildingIcon());
}

void QuestLogicAchievementCollect::Show() {
    if (EntityView* building = ::Player::Current()->Achievements->AchievementBuilding())
        ShowObject(building->GetObject());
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
