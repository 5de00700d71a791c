#include "game/Scripts/GUI/MainSlider.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Time.h"
#include "engine/interface/RectangleNode.h"

void MainSlider::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    // A copy of one that is shown can't measure its full fill.
    fields("Image", Image)("isInitialized", isInitialized)("width", size.x)("height", size.y);
    fields("value", fillAmount);
}

void MainSlider::OnEnabled() {
    if (!isInitialized) StartRoutine(this, Measure());
}

// The layout needs two frames to settle.
Routine MainSlider::Measure() {
    co_await NextFrame();
    co_await NextFrame();
    size = Image->Size();
    isInitialized = true;
    Show();
}

void MainSlider::Show() {
    if (!isInitialized) return;
    bool isStretchedX = Image->anchorLow.x != Image->anchorHigh.x;
    bool isStretchedY = Image->anchorLow.y != Image->anchorHigh.y;
    Image->ownSize = {isStretchedX ? (fillAmount - 1) * size.x : fillAmount * size.x,
                      isStretchedY ? 0 : size.y};
}

void MainSlider::SetValue(float value) {
    fillAmount = Maths::ClampToOne(value);
    Show();
}

void MainSlider::SetAnimated(float value, float time, Easing::EaseFunction ease) {
    routine.Stop();
    routine = StartRoutine(this, Animate(value, time, ease));
    if (!routine) SetValue(value);
}

Routine MainSlider::Animate(float target, float time, Easing::EaseFunction ease) {
    float start = fillAmount;
    for (float passed = 0; passed < 1; passed += Time::Delta() / time) {
        SetValue(ease(start, target, passed));
        co_await NextFrame();
    }
    SetValue(target);
}
