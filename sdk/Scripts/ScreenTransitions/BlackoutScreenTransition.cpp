#include "sdk/Scripts/ScreenTransitions/BlackoutScreenTransition.h"

#include "engine/base/Static.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"

namespace {
::Instance<BlackoutScreenTransition> instance;
}

Ref<BlackoutScreenTransition> BlackoutScreenTransition::Instance() {
    return instance;
}

void BlackoutScreenTransition::OnWake() {
    ScreenTransition::OnWake();
    instance.TakeLatest(this);
    canvasGroup = GetComponent<WidgetGroup>();
    alphaTweener = GetObject()->AddComponent<FloatLinearTweener>();
    alphaTweener->Set(0, 0, 1, 2.5f, 1.5f, [this](float alpha) { canvasGroup->alpha = alpha; });
    alphaTweener->ResetToBeginning();
}

Routine BlackoutScreenTransition::TransitionRoutine(EventHandler onSwap) {
    done = false;
    alphaTweener->PlayForward();
    while (canvasGroup->alpha < 1) co_await NextFrame();
    co_await NextFrame();
    // The screen must clear whatever happens.
    if (onSwap) Hooks::Guard("The swap behind a transition", this, onSwap);
    co_await NextFrame();
    done = true;
    alphaTweener->PlayReverse();
    while (canvasGroup->alpha > 0) co_await NextFrame();
    GetObject()->SetActive(false);
}
