#include "engine/interface/RepeatButton.h"

namespace {

constexpr float firstWait = 0.4f;
constexpr float nextWait = 0.07f;

}  // namespace

void RepeatButton::OnPointerDown(PointerEvent& event) {
    Button::OnPointerDown(event);
    hasRepeated = false;
    repeating.Stop();
    repeating = StartRoutine(this, Repeat());
}

void RepeatButton::OnPointerUp(PointerEvent& event) {
    repeating.Stop();
    Button::OnPointerUp(event);
}

void RepeatButton::OnPointerClick(PointerEvent& event) {
    if (!hasRepeated) Button::OnPointerClick(event);
}

Routine RepeatButton::Repeat() {
    co_await Seconds(firstWait);
    hasRepeated = true;
    while (true) {
        Press();
        co_await Seconds(nextWait);
    }
}
