#pragma once

#include <functional>
#include <string>

#include "sdk/Scripts/GUI/UIDialogPart.h"

class InputField;
class Label;

class UIDialogInput : public UIDialogPart {
public:
    Ref<InputField> inputField;
    Ref<Label> backgroundText;

    void Fields(FieldVisitor& fields) override;
    void Init(const std::string& background, const std::function<void(const std::string&)>& onChange);
    void OnDisabled() override;
    std::string InputData() const;
};
