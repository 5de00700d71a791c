#include "engine/interface/InputField.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/interface/Label.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"

void InputField::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("label", label)("placeholder", placeholder)("characterLimit", characterLimit);
}

void InputField::Awake() {
    Show();
}

// The caret blinks.
void InputField::Update() {
    if (isEditing) Show();
}

void InputField::Show() {
    bool hasCaret = isEditing && std::fmod(Time::UnscaledNow(), 1) < 0.5;
    if (label) label->text = text + (hasCaret ? "|" : "");
    if (placeholder) placeholder->GetObject()->SetActive(text.empty() && !isEditing);
}

void InputField::SetText(const std::string& value) {
    if (text == value) return;
    text = value;
    Show();
    onValueChanged(text);
}

void InputField::OnPointerClick(PointerEvent&) {
    isEditing = true;
    Pointer::Select(GetObject());
    Show();
}

void InputField::OnDeselect() {
    if (!isEditing) return;
    isEditing = false;
    Show();
    onEndEdit(text);
}

void InputField::OnText(const std::string& letters) {
    std::string longer = text;
    int count = 0;
    for (std::size_t position = 0; position < text.size(); ++count) Text::NextCharacter(text, position);
    for (std::size_t position = 0; position < letters.size(); ++count) {
        char32_t character = Text::NextCharacter(letters, position);
        if (characterLimit > 0 && count >= characterLimit) break;
        Text::AppendUtf8(longer, character);
    }
    SetText(longer);
}

void InputField::OnKey(const std::string& key) {
    if (key == "Return") {
        Pointer::Select(nullptr);
    } else if (key == "Backspace" && !text.empty()) {
        std::size_t last = text.size() - 1;
        while (last > 0 && (text[last] & 0xC0) == 0x80) --last;
        SetText(text.substr(0, last));
    }
}
