#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "sdk/Scripts/GUI/UIDialogPart.h"

class Button;
class Label;
class UIValueSlider;

class UIDialogProgressbar : public UIDialogPart {
public:
    struct Timer {
        // On the game's clock.
        std::int64_t TargetTime = 0;
        int Length = 0;
        std::function<void()> OnReached;
        // Without one there is no button for it.
        std::function<void()> OnSpeedup;
        // A language key that takes the time left as its value.
        std::string TimeTag;
    };

    Ref<UIValueSlider> Slider;
    Ref<Button> SpeedUpButton;
    Ref<Label> SpeedUpPrice;

    void Fields(FieldVisitor& fields) override;
    void Init(int current, int max);
    void InitTimer(const Timer& timer);
    void OnDisabled() override;

private:
    void StopTimer();
    void Tick();
    int Remaining() const;
    void SpeedUp();

    std::optional<Timer> currentTimer;
};
