#include "sdk/Scripts/ScreenTransitions/ScreenTransition.h"

#include "engine/scene/SceneObject.h"

void ScreenTransition::OnWake() {
    GetObject()->SetActive(false);
}

void ScreenTransition::StartTransition(EventHandler onSwap) {
    GetObject()->SetActive(true);
    // It was its first activation: it woke, and went to sleep again.
    if (!GetObject()->IsActive()) GetObject()->SetActive(true);
    StartRoutine(this, TransitionRoutine(std::move(onSwap)));
}
