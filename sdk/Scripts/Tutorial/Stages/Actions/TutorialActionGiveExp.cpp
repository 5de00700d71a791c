#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveExp.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

void TutorialActionGiveExp::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("GiveType", GiveType)("Level", Level)("GiveExp", GiveExp)("WaitForAnim", WaitForAnim);
}

void TutorialActionGiveExp::Begin() {
    int amount = Amount();
    PlayerItems& items = *Player::Current()->Items;
    if (amount <= 0) return Complete();
    if (WaitForAnim) UIItemCountSlider::OnAnimationEnd.Add(this, &TutorialActionGiveExp::WaitForEnd);
    items.AddItem(items.Experience()->id(), amount, nullptr, StatisticTag::TUTORIAL, ProcessMethod::NoCheck);
    if (!WaitForAnim) Complete();
}

int TutorialActionGiveExp::Amount() const {
    const Player* player = Player::Current();
    int missing = _PlayerExperience::ExpNeedToLevel(player);
    int current = player->Items->Experience()->Count;
    switch (GiveType) {
        case Type::ExactValue:
            return GiveExp;
        case Type::ToLevel:
            return _PlayerExperience::ExpNeedToLevel(player, Level);
        case Type::ToNextLevel:
            return missing;
        case Type::ToPercentage:
            // In single precision, which decides where a half comes out.
            return RoundEven<int>(float(GiveExp) / 100.0f * float(missing + current)) - current;
        case Type::ToExactValue:
            return GiveExp - current;
    }
    return 0;
}

void TutorialActionGiveExp::WaitForEnd(int item) {
    if (item == Player::Current()->Items->Experience()->id()) Complete();
}

void TutorialActionGiveExp::End() {
    UIItemCountSlider::OnAnimationEnd.Remove(this, &TutorialActionGiveExp::WaitForEnd);
}
