#pragma once

#include "sdk/Scripts/ScreenTransitions/ScreenTransition.h"

class WidgetGroup;
class FloatLinearTweener;

// Through black: its object holds a black picture over the whole screen, and a group that fades it.
class BlackoutScreenTransition : public ScreenTransition {
public:
    static Ref<BlackoutScreenTransition> Instance();

    void OnWake() override;

protected:
    Routine TransitionRoutine(EventHandler onSwap) override;

private:
    Ref<WidgetGroup> canvasGroup;
    Ref<FloatLinearTweener> alphaTweener;
};
