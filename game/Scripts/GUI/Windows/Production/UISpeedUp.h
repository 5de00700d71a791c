#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;

// A window with nothing but a UISpeedUpButton.
class UISpeedUp : public WindowBase {
public:
    Ref<Button> speedUpButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // For whoever gives the window a use.
    void SpeedUp() {}
};
