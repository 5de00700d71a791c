#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionOnLevel.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionOnLevel::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Level", Level)("WaitForAnimation", WaitForAnimation)("WaitForWindow", WaitForWindow);
}

void TutorialConditionOnLevel::Begin() {
    CheckLevel(Player::Current());
    if (IsComplete()) return;
    if (WaitForWindow) {
        GUIManager::OnWindowClosed().Add(this, &TutorialConditionOnLevel::OnWindowClosed);
        // None opens while somebody forbids it.
        EnableUpdate();
    } else if (WaitForAnimation) {
        UIItemCountSlider::OnAnimationEnd.Add(this, &TutorialConditionOnLevel::OnAnimation);
    } else {
        Player::OnLevelUp.Add(this, &TutorialConditionOnLevel::CheckLevel);
    }
}

void TutorialConditionOnLevel::CheckLevel(Player* player) {
    bool isTold = !WaitForWindow || UIMainInterface::LvlUpWindowCompleted();
    if (player->IsCurrent() && player->level() >= Level && isTold) Complete();
}

void TutorialConditionOnLevel::StageUpdate() {
    CheckLevel(Player::Current());
}

void TutorialConditionOnLevel::OnWindowClosed(WindowBase* window) {
    if (dynamic_cast<UILevelUpInterface*>(window)) Complete();
}

void TutorialConditionOnLevel::OnAnimation(int item) {
    if (item == Player::Current()->Items->Experience()->id()) CheckLevel(Player::Current());
}

void TutorialConditionOnLevel::End() {
    GUIManager::OnWindowClosed().Remove(this, &TutorialConditionOnLevel::OnWindowClosed);
    UIItemCountSlider::OnAnimationEnd.Remove(this, &TutorialConditionOnLevel::OnAnimation);
    Player::OnLevelUp.Remove(this, &TutorialConditionOnLevel::CheckLevel);
}
