#pragma once

#include "game/Scripts/GUI/UIValueSlider.h"

// Shows a time that is left, in seconds; it fills as the time runs out.
class UITimeSlider : public UIValueSlider {
public:
    void SetValue(int value) override;
};
