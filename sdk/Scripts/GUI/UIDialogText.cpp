#include "sdk/Scripts/GUI/UIDialogText.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"

void UIDialogText::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Text", Text);
}

void UIDialogText::Init(const std::string& text) {
    Text->text = text;
}
