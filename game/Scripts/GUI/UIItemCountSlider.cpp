#include "game/Scripts/GUI/UIItemCountSlider.h"

#include <string>

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

namespace {

int Experience() {
    return Player::Current()->Items->Experience()->Count;
}

}  // namespace

void UIItemCountSlider::Fields(FieldVisitor& fields) {
    UIValueSlider::Fields(fields);
    fields("levelText", levelText)("maxText", maxText);
}

void UIItemCountSlider::ShowLevel(int newLevel) {
    level = newLevel;
    if (levelText) levelText->text = std::to_string(level);
    bool isLast = level >= int(PlayerExperience::instance()->levels.size());
    if (maxText) maxText->GetObject()->SetActive(isLast);
    if (countText) countText->GetObject()->SetActive(!isLast);
}

void UIItemCountSlider::Init() {
    newval = Experience();
    int needed = PlayerExperience::maxExp();
    ShowLevel(Player::Current()->level());
    SetWithoutAnimation(newval, needed > 0 ? needed : newval);
}

void UIItemCountSlider::SetTarget(int) {
    overval = Experience();
    if (overval > maxValue) {
        Overval();
    } else if (overval > cCount) {
        newval = overval;
    } else if (cCount >= maxValue) {
        Overval();
    } else if (level != Player::Current()->level()) {
        newval = maxValue;
    }
    Animate();
}

void UIItemCountSlider::Overval() {
    int needed = PlayerExperience::maxExp();
    maxValue = needed;
    if (needed < 0) {
        maxValue = overval;
    } else {
        cCount = 0;
    }
    newval = overval;
    if (level != Player::Current()->level()) {
        ShowLevel(Player::Current()->level());
        SetWithoutAnimation(newval, maxValue);
        PlayerExperience::LevelUpEvent();
    }
    if (auto indicator = GetComponent<ResourceIndicator>()) indicator->FinalPulseAnimation(1);
}

void UIItemCountSlider::AnimationFinish() {
    if (level != Player::Current()->level()) {
        cCount = maxValue;
        SetTarget(0);
    }
    OnAnimationEnd(ItemDatabase::instance()->expId());
    UIValueSlider::AnimationFinish();
}
