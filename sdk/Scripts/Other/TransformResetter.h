#pragma once

#include "engine/base/Quaternion.h"
#include "engine/scene/Component.h"

// Whenever its object appears, it stands again as it did at first.
class TransformResetter : public Component {
public:
    bool ResetPosition = false;
    bool ResetRotation = false;
    bool ResetScale = false;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

private:
    Vector3 startPosition;
    Vector3 startScale;
    Quaternion startRotation;
};
