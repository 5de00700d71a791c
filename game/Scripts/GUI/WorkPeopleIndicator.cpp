#include "game/Scripts/GUI/WorkPeopleIndicator.h"

#include "engine/interface/Label.h"
#include "game/Tovrana/Population.h"
#include "sdk/Scripts/User/Player.h"

void WorkPeopleIndicator::SetValue(int newValue) {
    if (!label) return;
    label->text =
        std::to_string(newValue) + "/" + std::to_string(Player::Current()->Population->population());
}

void WorkPeopleIndicator::Pulse() {
    Tint(BadColor);
    ResourceIndicator::Pulse();
}

void WorkPeopleIndicator::FinalPulse() {
    Tint(BadColor);
    FinalPulseAnimation(0.3f);
}

void WorkPeopleIndicator::ColorTweenerOnFinished() {
    Tint(Color::White());
    ResourceIndicator::ColorTweenerOnFinished();
}
