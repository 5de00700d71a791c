#include "sdk/Scripts/Quests/Steps/QuestLogicDoAchievement.h"

#include <algorithm>
#include <utility>

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicDoAchievement::OnQuestBegin() {
    QuestLogic::OnQuestBegin();
    CheckForDone();
}

void QuestLogicDoAchievement::OnEnd() {
    QuestLogic::OnEnd();
    ::Player::Current()->Achievements->OnAchievementReady.Remove(this,
                                                                 &QuestLogicDoAchievement::CheckForDone);
}

bool QuestLogicDoAchievement::IsDone() const {
    const auto& all = ::Player::Current()->Achievements->Achivements;
    // Perhaps none is left to earn.
    return isDone || std::ranges::any_of(all, &Achievement::done) ||
           std::ranges::all_of(all, &Achievement::RewardDone);
}

void QuestLogicDoAchievement::CheckForDone() {
    auto& ready = ::Player::Current()->Achievements->OnAchievementReady;
    ready.Remove(this, &QuestLogicDoAchievement::CheckForDone);
    // It stays done when the reward is taken.
    bool wasDone = std::exchange(isDone, IsDone());
    if (isDone && !wasDone) OnProgressUpdate();
    if (isDone) return Complete();
    ready.Add(this, &QuestLogicDoAchievement::CheckForDone);
}

std::optional<QuestLogic::Line> QuestLogicDoAchievement::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestDoAchievement"), IsDone(),
                ::Player::Current()->Achievements->BuildingIcon());
}

void QuestLogicDoAchievement::Show() {
    const ::Player& player = *::Player::Current();
    ShowObject(player.Entities->GetEntity(player.Achievements->AchievementBuildingType()), false);
}

JsonObject QuestLogicDoAchievement::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    if (isDone) record.Set("d", true);
    return record;
}

void QuestLogicDoAchievement::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    isDone = JSONHelper::Get(record, "d", false);
}
