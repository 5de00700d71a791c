#pragma once

#include <functional>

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
    // Shows one share after another on the way from the given one, ten for each unit of the capacity.
    static Routine Creep(float share, float current, float capacity, std::function<void(float)> show);

private:
    float width = 0;
};
