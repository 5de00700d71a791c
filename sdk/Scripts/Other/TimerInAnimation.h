#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Label;

// For animations in a window: counts the seconds down, until the window closes.
class TimerInAnimation : public Component {
public:
    Ref<Label> timeText;
    float fullTime = 180;

    void Fields(FieldVisitor& fields) override;
    void StartTimer();

private:
    Routine Count();
};
