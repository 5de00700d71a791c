#pragma once

#include "engine/base/Vector3.h"
#include "engine/motion/Tween.h"

// The position beside the parent.
class TweenPosition : public Tween {
public:
    Vector3 from;
    Vector3 to;

    Vector3 Value() const;
    void SetValue(const Vector3& value);

    void Fields(FieldVisitor& fields) override;
    void StartFromPresent() override { from = Value(); }
    void EndAtPresent() override { to = Value(); }

    // From the present value.
    static TweenPosition* Begin(SceneObject* object, float seconds, const Vector3& to);

protected:
    void OnUpdate(float factor, bool isFinished) override;
};
