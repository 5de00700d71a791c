#include "sdk/Scripts/GUI/UIDialogInput.h"

#include "engine/base/Fields.h"
#include "engine/interface/InputField.h"
#include "engine/interface/Label.h"

void UIDialogInput::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("inputField", inputField)("backgroundText", backgroundText);
}

void UIDialogInput::Init(const std::string& background,
                         const std::function<void(const std::string&)>& onChange) {
    backgroundText->text = background;
    inputField->SetText("");
    inputField->onChange.Clear();
    if (onChange) inputField->onChange.Add(this, onChange);
    inputField->Edit();
}

void UIDialogInput::OnDisabled() {
    inputField->onChange.Clear();
}

std::string UIDialogInput::InputData() const {
    return inputField->GetText();
}
