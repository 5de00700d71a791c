#pragma once

#include <string>

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class Label;

// What a report says of the build and the device.
class UISystemInfo : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Label> infoText;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    static void Show(const std::string& info);
};
