#include "game/Scripts/GUI/PeopleIndicator.h"

#include "engine/interface/Label.h"

void PeopleIndicator::SetValue(int newValue) {
    if (label) label->text = std::to_string(newValue);
}

void PeopleIndicator::Pulse() {
    Tint(GoodColor);
    ResourceIndicator::Pulse();
}

void PeopleIndicator::StartTween(const Color& color) {
    Tint(color);
    FinalPulseAnimation(0.3f);
}
