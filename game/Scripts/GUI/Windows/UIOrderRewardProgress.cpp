#include "game/Scripts/GUI/Windows/UIOrderRewardProgress.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/interface/RectangleNode.h"
#include "engine/motion/Easing.h"

void UIOrderRewardProgress::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("ProgressSlider", ProgressSlider);
}

void UIOrderRewardProgress::OnWake() {
    // Others may have set the bar before it woke.
    if (fullWidth < 0) fullWidth = ProgressSlider->ownSize.x;
}

void UIOrderRewardProgress::SetProgress(float fraction) {
    if (fullWidth < 0) fullWidth = ProgressSlider->ownSize.x;
    currentValue = std::clamp(fraction, 0.0f, 1.0f);
    ProgressSlider->ownSize.x = currentValue * fullWidth;
}

RoutineHandle UIOrderRewardProgress::FillAnimated(float from, float to) {
    return StartRoutine(this, Fill(from, to));
}

Routine UIOrderRewardProgress::Fill(float from, float to) {
    for (float passed = 0; passed < 1; passed += Time::Delta()) {
        SetProgress(Easing::easeOutCubic(from, to, passed));
        co_await NextFrame();
    }
    SetProgress(to);
}
