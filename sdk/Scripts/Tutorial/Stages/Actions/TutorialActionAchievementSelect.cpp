#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionAchievementSelect.h"

#include "engine/base/Log.h"

void TutorialActionAchievementSelect::Begin() {
    Pending("AchievementManager::OnAchievementReady");
    Complete();
}
