#include "sdk/Scripts/Quests/Steps/QuestLogicDoAchievement.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Localization/Language.h"

void QuestLogicDoAchievement::OnStart() {
    Pending("AchievementManager::OnAchievementReady");
}

std::optional<QuestLogic::Line> QuestLogicDoAchievement::GetObjectivesInfo() {
    return Line(this, Language::Get("QuestDoAchievement"), false);
}

void QuestLogicDoAchievement::Show() {
    Pending("AchievementManager::AchievementBuilding");
}
