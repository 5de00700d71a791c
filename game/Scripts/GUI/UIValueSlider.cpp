#include "game/Scripts/GUI/UIValueSlider.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/MainSlider.h"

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
