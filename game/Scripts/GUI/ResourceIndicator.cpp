#include "game/Scripts/GUI/ResourceIndicator.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TweenColor.h"
#include "engine/motion/TweenScale.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void ResourceIndicator::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("label", label)("expSlider", expSlider)("icon", icon)("panelAnim", panelAnim);
}

void ResourceIndicator::OnWake() {
    iconScaleTweener = Tween::Of<TweenScale>(icon->GetObject());
    iconScaleTweener->method = TweenMethod::EaseInOut;
    iconScaleTweener->from = Vector3(1.1f, 1.1f, 1.1f);
    iconScaleTweener->to = Vector3::One();
    iconColorTweener = Tween::Of<TweenColor>(icon->GetObject());
    iconColorTweener->method = TweenMethod::EaseInOut;
}

void ResourceIndicator::OnEnabled() {
    iconScaleTweener->ResetToBeginning();
    iconScaleTweener->PlayForward();
    stepsCount = 0;
}

SceneObject* ResourceIndicator::target() const {
    return icon->GetObject();
}

void ResourceIndicator::SetValue(int newValue) {
    value = newValue;
    if (label) label->text = std::to_string(value);
}

void ResourceIndicator::SetTargetValue(int newTarget, int steps) {
    targetValue = newTarget;
    stepsCount += steps;
    if (expSlider) expSlider->SetTarget(newTarget);
}

void ResourceIndicator::ValueTweenProgress() {
    int remaining = stepsCount;
    stepsCount = std::max(0, remaining - 1);
    if (remaining <= 1) return SetValue(targetValue);
    SetValue(int(double(value) + (double(targetValue) - value) / remaining));
}

void ResourceIndicator::Glow(bool additive) {
    GUIManager::ToggleSpriteMode(
        {icon}, additive ? GUIManager::SpriteMode::Additive : GUIManager::SpriteMode::Normal);
}

void ResourceIndicator::Pulse() {
    iconScaleTweener->PlayFromStart(0.1f);
    Glow(true);
    iconColorTweener->from = Color::Black();
    iconColorTweener->to = Color::White();
    iconColorTweener->PlayFromStart(0.1f);
}

void ResourceIndicator::FinalPulseAnimation(float duration) {
    // Behind a window that was open from the start it hasn't woken yet.
    if (!iconScaleTweener) return;
    iconScaleTweener->PlayFromStart(duration);
    iconColorTweener->onFinished.Clear();
    iconColorTweener->onFinished.Add(this, [this] { ColorTweenerOnFinished(); });
    iconColorTweener->from = icon->color;
    iconColorTweener->to = Color::White();
    iconColorTweener->PlayFromStart(duration);
}

void ResourceIndicator::ColorTweenerOnFinished() {
    Glow(false);
    iconColorTweener->onFinished.Clear();
    icon->color = Color::White();
}

void ResourceIndicator::IconEnable(bool enable) {
    StopRoutines(this);
    if (!panelAnim) return;
    if (enable) {
        panelAnim->Play("ShowPanel", 0);
    } else {
        StartRoutine(this, HidePanel());
    }
}

Routine ResourceIndicator::HidePanel() {
    co_await Seconds(5);
    panelAnim->Play("HidePanel", 0);
}

void ResourceIndicator::Tint(const Color& color) {
    if (label) label->color = color;
}
