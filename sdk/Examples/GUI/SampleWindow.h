#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;

// The least that a window needs.
class SampleWindow : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> someButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void ButtonClick();
};
