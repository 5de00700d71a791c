#pragma once

#include "engine/interface/Button.h"
#include "engine/scene/Routine.h"

// A finger that rests on it taps on and on.
class RepeatButton : public Button {
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    Routine Repeat();

    RoutineHandle repeating;
    bool hasRepeated = false;
};
