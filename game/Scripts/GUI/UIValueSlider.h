#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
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

// Shows a time that is left, in seconds; it fills as the time runs out.
class UITimeSlider : public UIValueSlider {
public:
    void SetValue(int value) override;
};

// The experience bar. A new level shows as a fill to the end of the old one and a jump to what is carried
// over.
class UIItemCountSlider : public UIValueSlider {
public:
    // With the id of the experience item.
    inline static Static<Event<int>> OnAnimationEnd;

    Ref<Label> levelText;
    // Takes the number's place at the last level.
    Ref<Label> maxText;

    void Fields(FieldVisitor& fields) override;
    void Init();
    // Whatever the value, the bar moves to the player's experience.
    void SetTarget(int value) override;
    void AnimationFinish() override;
    void Overval();

private:
    void ShowLevel(int newLevel);

    int overval = -1;
    int level = 0;
};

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
