#pragma once

#include "sdk/Scripts/Tools/Tweener.h"

// Moves a number at a constant speed and reports every value on the way.
class FloatLinearTweener : public Tweener {
public:
    float value = 0;
    float from = 0;
    float to = 0;
    // Units in a second; `speed` is that of the present direction.
    float speed = 0;
    float forwardSpeed = 0;
    float reverseSpeed = 0;
    std::function<void(float)> onApplyValue;

    // Neither reports nor starts anything.
    void Set(float value, float from, float to, float forwardSpeed, float reverseSpeed,
             std::function<void(float)> onApplyValue, std::function<void(bool)> onFinished = {});

    void ResetToBeginning() override;
    void SetToFinished() override;
    void PlayForward() override;
    void PlayReverse() override;

protected:
    bool TweenForward() override;
    bool TweenReverse() override;
    void ApplyValue() override;

private:
    bool Tween(float target);
};
