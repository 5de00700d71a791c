#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/GUIItem.h"

class Animator;
class Image;
class Label;
class TweenColor;
class TweenScale;
class UIValueSlider;

// A counter of the top bar. Its number walks to a target in steps while things fly in or out.
class ResourceIndicator : public GUIItem {
public:
    Ref<Label> label;
    Ref<UIValueSlider> expSlider;
    Ref<Image> icon;
    Ref<Animator> panelAnim;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

    // Where things fly to.
    SceneObject* target() const;
    virtual void AnimationStart() {}
    virtual void AnimationEnd() {}
    virtual void SetValue(int newValue);
    virtual void SetTargetValue(int newTarget, int steps);
    // One step.
    virtual void ValueTweenProgress();
    virtual void Pulse();
    virtual void FinalPulse() { FinalPulseAnimation(0.2f); }
    void FinalPulse(float duration) { FinalPulseAnimation(duration); }
    void FinalPulseAnimation(float duration);
    void IconEnable(bool enable);

protected:
    virtual void ColorTweenerOnFinished();
    void Glow(bool additive);
    // The number.
    void Tint(const Color& color);

    int value = 0;
    int targetValue = 0;
    int stepsCount = 0;

private:
    Routine HidePanel();

    Ref<TweenScale> iconScaleTweener;
    Ref<TweenColor> iconColorTweener;
};
