#pragma once

#include "engine/base/Vector2.h"
#include "engine/motion/Easing.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class RectangleNode;

// A fill that follows a value from 0 to 1.
class MainSlider : public Component {
public:
    Ref<RectangleNode> Image;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

    float value() const { return fillAmount; }
    void SetValue(float value);
    void SetAnimated(float value, float time, Easing::EaseFunction ease = Easing::linear);

private:
    Routine Measure();
    Routine Animate(float target, float time, Easing::EaseFunction ease);
    void Show();

    float fillAmount = 0;
    bool isInitialized = false;
    // Of the full fill.
    Vector2 size;
    RoutineHandle routine;
};
