#include "sdk/Scripts/Tools/FloatLinearTweener.h"

#include "engine/base/Maths.h"
#include "engine/base/Time.h"

void FloatLinearTweener::Set(float value, float from, float to, float forwardSpeed, float reverseSpeed,
                             std::function<void(float)> onApplyValue, std::function<void(bool)> onFinished) {
    this->value = value;
    this->from = from;
    this->to = to;
    this->forwardSpeed = forwardSpeed;
    this->reverseSpeed = reverseSpeed;
    this->onApplyValue = std::move(onApplyValue);
    this->onFinished = std::move(onFinished);
}

void FloatLinearTweener::ResetToBeginning() {
    Tweener::ResetToBeginning();
    value = from;
    ApplyValue();
}

void FloatLinearTweener::SetToFinished() {
    Tweener::SetToFinished();
    value = to;
    ApplyValue();
}

void FloatLinearTweener::PlayForward() {
    speed = forwardSpeed;
    Tweener::PlayForward();
}

void FloatLinearTweener::PlayReverse() {
    speed = reverseSpeed;
    Tweener::PlayReverse();
}

bool FloatLinearTweener::TweenForward() {
    return Tween(to);
}
bool FloatLinearTweener::TweenReverse() {
    return Tween(from);
}

void FloatLinearTweener::ApplyValue() {
    if (onApplyValue) onApplyValue(value);
}

bool FloatLinearTweener::Tween(float target) {
    value = Maths::StepTowards(value, target, Time::Delta() * speed);
    ApplyValue();
    return value == target;
}
