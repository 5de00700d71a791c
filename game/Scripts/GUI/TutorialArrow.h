#pragma once

#include "engine/motion/AnimationCurve.h"
#include "game/Scripts/GUI/FloatingElement.h"

class FloatLinearTweener;

// An arrow that bounces over its target. Its picture is the first child.
class TutorialArrow : public FloatingElement {
public:
    AnimationCurve tweenerCurve;
    Vector3 fromScale{0.9f, 1.1f, 1};
    Vector3 toScale{1.1f, 0.9f, 1};
    Vector3 fromPosition{0, -20, 0};
    Vector3 toPosition{0, 20, 0};

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

private:
    void Bounce(float value);

    Ref<FloatLinearTweener> tweener;
};
