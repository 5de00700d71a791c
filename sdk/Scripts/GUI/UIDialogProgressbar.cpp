#include "sdk/Scripts/GUI/UIDialogProgressbar.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Tools/Clocks.h"

void UIDialogProgressbar::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Slider", Slider)("SpeedUpButton", SpeedUpButton)("SpeedUpPrice", SpeedUpPrice);
}

void UIDialogProgressbar::Init(int current, int max) {
    StopTimer();
    if (SpeedUpButton) SpeedUpButton->GetObject()->SetActive(false);
    Slider->SetWithoutAnimation(current, max);
}

void UIDialogProgressbar::InitTimer(const Timer& timer) {
    StopTimer();
    currentTimer = timer;
    Slider->Tag = timer.TimeTag;
    Slider->SetWithoutAnimation(Remaining(), timer.Length);
    Clocks::OnTick.Add(this, &UIDialogProgressbar::Tick);
    if (SpeedUpButton) {
        SpeedUpButton->GetObject()->SetActive(timer.OnSpeedup != nullptr);
        SpeedUpButton->onClick.Clear();
        SpeedUpButton->onClick.Add(this, &UIDialogProgressbar::SpeedUp);
    }
    Tick();
}

int UIDialogProgressbar::Remaining() const {
    return int(std::max<std::int64_t>(0, currentTimer->TargetTime - Clocks::time));
}

void UIDialogProgressbar::Tick() {
    if (!currentTimer) return;
    if (Remaining() != Slider->Value()) Slider->SetTarget(Remaining());
    if (SpeedUpButton && currentTimer->OnSpeedup && SpeedUpPrice) {
        SpeedUpPrice->text = std::to_string(GamePricing::SpeedUpPrice(currentTimer->TargetTime));
    }
    if (Remaining() > 0) return;
    auto onReached = std::move(currentTimer->OnReached);
    StopTimer();
    if (onReached) onReached();
}

void UIDialogProgressbar::SpeedUp() {
    // The action may show another dialog in this one's place. That one stays.
    int shown = Owner->ShownCount();
    if (currentTimer) {
        auto onSpeedup = currentTimer->OnSpeedup;
        onSpeedup();
    }
    if (Owner->ShownCount() == shown) Owner->Close();
}

void UIDialogProgressbar::StopTimer() {
    currentTimer.reset();
    Clocks::OnTick.Remove(this, &UIDialogProgressbar::Tick);
}

void UIDialogProgressbar::OnDisabled() {
    StopTimer();
}
