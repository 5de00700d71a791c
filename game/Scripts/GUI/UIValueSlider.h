#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Label;
class MainSlider;

// A bar with a number that runs to a new value.
class UIValueSlider : public Component {
public:
    static constexpr float UPDATE_DELTA_TIME = 0.015f;

    Ref<Label> countText;
    Ref<MainSlider> slider;
    // Seconds before a change starts to run.
    float timeout = 0;
    // Lengthens the run.
    float durationAddMultiplier = 0;
    // The least that shows of the fill.
    float minWidth = 0;
    bool showAsPercentage = false;
    // A language key that takes the text as its value.
    std::string Tag;

    void Fields(FieldVisitor& fields) override;

    int Value() const { return cCount; }
    virtual void SetTarget(int value);
    void SetWithoutAnimation(int newCount, int maximum);
    // Only what is seen.
    virtual void SetValue(int value);
    static float AnimationDurationByCount(int countToUpdate);
    virtual void AnimationFinish();

protected:
    void Animate();
    float Share(float part) const;

    int newval = 0;
    int cCount = 0;
    int maxValue = 0;

private:
    Routine Run();
    RoutineHandle animation;
};
