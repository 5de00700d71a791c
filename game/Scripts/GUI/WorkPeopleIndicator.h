#pragma once

#include "game/Scripts/GUI/ResourceIndicator.h"

// Workers out of the population.
class WorkPeopleIndicator : public ResourceIndicator {
public:
    void SetValue(int newValue) override;
    void Pulse() override;
    void FinalPulse() override;

protected:
    void ColorTweenerOnFinished() override;
};
