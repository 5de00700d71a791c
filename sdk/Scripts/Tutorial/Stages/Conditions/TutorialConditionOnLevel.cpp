#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionOnLevel.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionOnLevel::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("Level", Level)("WaitForAnimation", WaitForAnimation)("WaitForWindow", WaitForWindow);
}

void TutorialConditionOnLevel::Begin() {
    CheckLevel(Player::Current());
    if (IsComplete()) return;
    if (WaitForWindow || WaitForAnimation) {
        UIItemCountSlider::OnAnimationEnd.Add(this, &TutorialConditionOnLevel::OnAnimation);
    } else {
        Player::OnLevelUp.Add(this, &TutorialConditionOnLevel::CheckLevel);
    }
}

void TutorialConditionOnLevel::CheckLevel(Player* player) {
    if (player->IsCurrent() && player->level() >= Level) Complete();
}

void TutorialConditionOnLevel::OnAnimation(int item) {
    if (item == Player::Current()->Items->Experience()->id()) CheckLevel(Player::Current());
}

void TutorialConditionOnLevel::End() {
    UIItemCountSlider::OnAnimationEnd.Remove(this, &TutorialConditionOnLevel::OnAnimation);
    Player::OnLevelUp.Remove(this, &TutorialConditionOnLevel::CheckLevel);
}
