#pragma once

#include "engine/motion/AnimatedProperty.h"
#include "engine/motion/Tween.h"

// The opacity of the group on the same object, or else of its picture or text.
class TweenAlpha : public Tween {
public:
    float from = 1;
    float to = 1;

    float Value() const;
    void SetValue(float value);

    void Fields(FieldVisitor& fields) override;
    void StartFromPresent() override { from = Value(); }
    void EndAtPresent() override { to = Value(); }

    // From the present value.
    static TweenAlpha* Begin(SceneObject* object, float seconds, float to);

protected:
    void OnUpdate(float factor) override;

private:
    mutable AnimatedProperty property;
};
