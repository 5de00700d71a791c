#pragma once

#include "game/Scripts/GUI/ResourceIndicator.h"

// The town's population.
class PeopleIndicator : public ResourceIndicator {
public:
    void SetValue(int newValue) override;
    void Pulse() override;
    void FinalPulse() override { FinalPulseAnimation(0.3f); }
    void StartTween(const Color& color);
};
