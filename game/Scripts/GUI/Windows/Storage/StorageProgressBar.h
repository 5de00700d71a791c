#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Label;

// A marker between two ends that shows how full something is.
class StorageProgressBar : public Component {
public:
    Ref<Label> count;
    Ref<SceneObject> arrow;
    // Where the marker stands when it is empty, and when it is full.
    float min = 0;
    float max = 100;

    void Fields(FieldVisitor& fields) override;
    // From 0 to 1.
    float progress() const { return mProgress; }
    void SetProgress(float value);
    void calcProgress(int current, int capacity);
    // Step by step.
    Routine CalcCorotuineProgress(int current, int capacity);

private:
    void ShowCount(int current, int capacity);

    float mProgress = 0;
};
