#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// A fill that creeps to a share.
class ProgressSlider : public Component {
public:
    Ref<SceneObject> fillRect;
    float maxWidth = 100;

    void Fields(FieldVisitor& fields) override;
    float value() const { return width; }
    void SetValue(float value);
    Routine CalcCorotuineProgress(float current, float capacity);

private:
    float width = 0;
};
