#pragma once

#include <string>

#include "sdk/Scripts/GUI/UIDialogPart.h"

class Label;

class UIDialogText : public UIDialogPart {
public:
    Ref<Label> Text;

    void Fields(FieldVisitor& fields) override;
    void Init(const std::string& text);
};
