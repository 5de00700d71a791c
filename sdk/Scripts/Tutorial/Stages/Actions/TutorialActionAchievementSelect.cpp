#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionAchievementSelect.h"

#include <algorithm>

#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionAchievementSelect::Begin() {
    wnd = GUIManager::GetWindow<UIAchievementInterface>();
    if (!wnd) return Complete();
    wnd->OnThisClosed.Add(this, &TutorialActionAchievementSelect::OnOwnerEnd);
    GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {wnd->achievementsPool->GetObject()});
    Owner->OnStopEvent.Add(this, &TutorialActionAchievementSelect::OnOwnerStop);
    CheckForDone();
}

void TutorialActionAchievementSelect::End() {
    Player::Current()->Achievements->OnAchievementReady.Remove(
        this, &TutorialActionAchievementSelect::CheckForDone);
}

void TutorialActionAchievementSelect::CheckForDone() {
    AchievementManager& manager = *Player::Current()->Achievements;
    manager.OnAchievementReady.Remove(this, &TutorialActionAchievementSelect::CheckForDone);
    auto found = std::ranges::find_if(manager.Achivements, &Achievement::done);
    if (found == manager.Achivements.end()) {
        manager.OnAchievementReady.Add(this, &TutorialActionAchievementSelect::CheckForDone);
        return;
    }
    achievement = &*found;
    // The window may be closed by now.
    if (wnd) {
        wnd->achievementsPool->OnItemShow.Add(this, &TutorialActionAchievementSelect::CheckVisible);
        wnd->achievementsPool->OnItemHide.Add(this, &TutorialActionAchievementSelect::CheckVisible);
        CheckVisible(nullptr);
    }
    Complete();
}

void TutorialActionAchievementSelect::CheckVisible(PooledScrollPanelItem*) {
    AchievementLine* line = achievement->done() ? wnd->GetLine(achievement, false) : nullptr;
    SceneObject* button = line ? line->takeRewardButton->GetObject() : nullptr;
    if (button == selectedButton) return;
    Deselect();
    selectedButton = button;
    if (!button) return;
    Owner->UITargets().emplace_back(button);
    TargetsChanged();
    FloatingGUI::ArrowShow(PointerOwner(), button, {0.5f, 0, 0}, 90);
}

void TutorialActionAchievementSelect::Deselect() {
    if (!selectedButton) return;
    std::erase(Owner->UITargets(), selectedButton);
    selectedButton = nullptr;
    TargetsChanged();
    FloatingGUI::Hide(PointerOwner());
}

void TutorialActionAchievementSelect::OnOwnerStop(ITutorialStageController* owner) {
    if (IsStopped(owner)) OnOwnerEnd();
}

void TutorialActionAchievementSelect::OnOwnerEnd() {
    if (!wnd) return;
    Owner->OnStopEvent.Remove(this, &TutorialActionAchievementSelect::OnOwnerStop);
    wnd->OnThisClosed.Remove(this, &TutorialActionAchievementSelect::OnOwnerEnd);
    wnd->achievementsPool->OnItemShow.Remove(this, &TutorialActionAchievementSelect::CheckVisible);
    wnd->achievementsPool->OnItemHide.Remove(this, &TutorialActionAchievementSelect::CheckVisible);
    wnd = nullptr;
    Deselect();
    GameCamera::Disallow(this);
}
