#pragma once

#include "engine/base/Vector3.h"
#include "engine/motion/Tween.h"

// The scale beside the parent.
class TweenScale : public Tween {
public:
    Vector3 from{1, 1, 1};
    Vector3 to{1, 1, 1};

    Vector3 Value() const;
    void SetValue(const Vector3& value);

    void Fields(FieldVisitor& fields) override;
    void StartFromPresent() override { from = Value(); }
    void EndAtPresent() override { to = Value(); }

    // From the present value.
    static TweenScale* Begin(SceneObject* object, float seconds, const Vector3& to);

protected:
    void OnUpdate(float factor) override;
};
