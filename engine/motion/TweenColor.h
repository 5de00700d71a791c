#pragma once

#include "engine/base/Color.h"
#include "engine/motion/AnimatedProperty.h"
#include "engine/motion/Tween.h"

// The colour of the picture or text on the same object.
class TweenColor : public Tween {
public:
    Color from = Color::White();
    Color to = Color::White();

    Color Value() const;
    void SetValue(const Color& value);

    void Fields(FieldVisitor& fields) override;
    void StartFromPresent() override { from = Value(); }
    void EndAtPresent() override { to = Value(); }

    // From the present value.
    static TweenColor* Begin(SceneObject* object, float seconds, const Color& to);

protected:
    void OnUpdate(float factor) override;

private:
    mutable AnimatedProperty property;
};
