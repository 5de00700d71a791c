#include "game/Scripts/GUI/UIValueSlider.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

void UIValueSlider::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("countText", countText)("slider", slider)("timeout", timeout)("durationAddMultiplier",
                                                                         durationAddMultiplier);
    fields("minWidth", minWidth)("showAsPercentage", showAsPercentage)("Tag", Tag);
}

float UIValueSlider::Share(float part) const {
    return Maths::ClampToOne(part / float(maxValue));
}

void UIValueSlider::SetValue(int value) {
    if (maxValue <= 0) {
        slider->SetValue(1);
        if (countText) countText->text = std::to_string(value);
        return;
    }
    float share = Share(float(value));
    slider->SetValue(std::max(minWidth, share));
    if (!countText) return;
    countText->text = showAsPercentage ? std::to_string(RoundEven(share * 100)) + "%"
                                       : std::to_string(value) + "/" + std::to_string(maxValue);
}

void UIValueSlider::SetWithoutAnimation(int newCount, int maximum) {
    cCount = newCount;
    maxValue = maximum;
    SetValue(newCount);
}

float UIValueSlider::AnimationDurationByCount(int countToUpdate) {
    if (countToUpdate < 1000) return 0.15f;
    return countToUpdate < 10000 ? 0.25f : 0.5f;
}

void UIValueSlider::SetTarget(int value) {
    newval = value;
    Animate();
}

void UIValueSlider::Animate() {
    animation.Stop();
    if (IsRunning()) animation = StartRoutine(this, Run());
}

Routine UIValueSlider::Run() {
    int start = cCount, end = newval;
    float duration = AnimationDurationByCount(std::abs(end - start)) * (1 + durationAddMultiplier);
    co_await EndOfFrame();
    if (timeout > 0) co_await Seconds(timeout);
    for (float progress = 0; progress <= 1;) {
        progress += UPDATE_DELTA_TIME / duration;
        cCount =
            std::max(0, Truncate(double(start) + double(std::min(progress, 1.0f)) * (double(end) - start)));
        SetValue(cCount);
        co_await Seconds(UPDATE_DELTA_TIME);
    }
    AnimationFinish();
}

void UIValueSlider::AnimationFinish() {
    animation.Stop();
}

void UITimeSlider::SetValue(int value) {
    slider->SetValue(std::max(minWidth, maxValue > 0 ? Share(float(maxValue - value)) : 1));
    if (!countText) return;
    std::string duration = Clocks::SecToTime(float(value));
    countText->text = Tag.empty() ? duration : Language::Get(Tag, {duration});
}

// ---- Experience ----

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
    if (overval > cCount || overval > maxValue) {
        if (overval > maxValue) {
            Overval();
        } else {
            newval = overval;
        }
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

// ---- Creeping fill ----

void ProgressSlider::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("fillRect", fillRect)("maxWidth", maxWidth);
}

void ProgressSlider::SetValue(float value) {
    width = Maths::ClampToOne(value);
    Vector3 scale = fillRect->LocalScale();
    fillRect->SetLocalScale({width, scale.y, scale.z});
}

Routine ProgressSlider::CalcCorotuineProgress(float current, float capacity) {
    if (capacity > 0) {
        float target = Maths::ClampToOne(current / capacity);
        float step = 1 / (capacity * 10);
        if (target < width) {
            while (width >= target && width > 0) {
                SetValue(width - step);
                co_await Seconds(0.01);
            }
        } else {
            while (width < target) {
                SetValue(width + step);
                co_await Seconds(0.01);
            }
        }
    }
    co_await NextFrame();
}
