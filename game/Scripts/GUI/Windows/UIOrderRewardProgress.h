#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class RectangleNode;

// A bar that fills from the left.
class UIOrderRewardProgress : public Component {
public:
    // Of a fixed size: it is as wide as the full bar while it is authored.
    Ref<RectangleNode> ProgressSlider;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // From 0 to 1.
    void SetProgress(float fraction);
    float Progress() const { return currentValue; }
    // Within one second, slower towards the end.
    RoutineHandle FillAnimated(float from, float to);
    RoutineHandle FillAnimated(float to) { return FillAnimated(currentValue, to); }

private:
    Routine Fill(float from, float to);

    float currentValue = 0;
    float fullWidth = -1;
};
