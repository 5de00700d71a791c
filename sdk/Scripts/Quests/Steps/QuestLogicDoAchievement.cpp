#include "sdk/Scripts/Quests/Steps/QuestLogicDoAchievement.h"

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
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

bool QuestLogicDoAchievement::IsDone() {
    return ::Player::Current()->Achievements->GetDoneAchievementLevel() >= 0;
}

void QuestLogicDoAchievement::CheckForDone() {
    auto& ready = ::Player::Current()->Achievements->OnAchievementReady;
    ready.Remove(this, &QuestLogicDoAchievement::CheckForDone);
    if (IsDone()) return Complete();
    ready.Add(this, &QuestLogicDoAchievement::CheckForDone);
}

std::optional<QuestLogic::Line> QuestLogicDoAchievement::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestDoAchievement"), IsDone(),
                ::Player::Current()->Achievements->AchievementBuildingType()->icon);
}

void QuestLogicDoAchievement::Show() {
    const ::Player& player = *::Player::Current();
    ShowObject(player.Entities->GetEntity(player.Achievements->AchievementBuildingType()), false);
}
