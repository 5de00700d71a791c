#include "engine/interface/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/interface/Label.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/SceneObject.h"

namespace {

std::size_t Before(const std::string& text, std::size_t place) {
    if (place > 0) --place;
    while (place > 0 && (text[place] & 0xC0) == 0x80) --place;
    return place;
}

std::size_t After(const std::string& text, std::size_t place) {
    if (place < text.size()) Text::NextCharacter(text, place);
    return place;
}

int CharacterCount(const std::string& text) {
    return int(std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

}  // namespace

void InputField::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("label", label)("placeholder", placeholder)("usable", usable);
    fields("maxCharacters", maxCharacters)("text", text);
}

void InputField::OnWake() {
    caret = text.size();
    if (label) label->wrap = false;
    Show();
}

// The caret blinks.
void InputField::Update() {
    if (isEditing) Show();
}

void InputField::OnDisabled() {
    if (Pointer::Selected() == GetObject()) Pointer::Select(nullptr);
    // A disabled component isn't told.
    OnDeselect();
}

void InputField::Show() {
    if (placeholder) placeholder->GetObject()->SetActive(text.empty());
    if (!label) return;
    label->text = text;
    if (!isEditing) return;
    if (isChosen) {
        label->text = "<color=#3A7FC4>" + text + "</color>";
        return;
    }
    // An unseen caret takes its place too, or the text would move as it blinks.
    bool seen = std::fmod(Time::UnscaledNow(), 1) < 0.6;
    std::string mark = seen ? "|" : "<color=#00000000>|</color>";
    // It stands before what the placeholder says.
    if (text.empty() && placeholder) mark += "<color=#00000000>" + placeholder->text + "</color>";
    // Of a text that is too long, the part up to the caret shows.
    std::size_t from = 0;
    float room = label->Rectangle().Size().x;
    do {
        label->text = text.substr(from, caret - from) + mark + text.substr(caret);
        from = After(text, from);
    } while (from < caret && label->PreferredSize(0).x > room);
}

void InputField::SetText(const std::string& value) {
    isChosen = false;
    caret = value.size();
    bool changed = text != value;
    text = value;
    Show();
    if (changed) onChange(text);
}

void InputField::OnPointerClick(PointerEvent&) {
    if (usable && WidgetGroup::IsUsable(GetObject())) Edit();
}

void InputField::Edit() {
    isEditing = true;
    isChosen = false;
    caret = text.size();
    Pointer::Select(GetObject());
    Show();
}

void InputField::EditAnew() {
    Edit();
    isChosen = !text.empty();
    Show();
}

void InputField::OnDeselect() {
    if (!isEditing) return;
    isEditing = false;
    Show();
}

void InputField::OnText(const std::string& letters) {
    if (isChosen) SetText("");
    std::string added;
    int count = CharacterCount(text);
    for (std::size_t place = 0; place < letters.size(); ++count) {
        if (maxCharacters > 0 && count >= maxCharacters) break;
        Text::AppendUtf8(added, Text::NextCharacter(letters, place));
    }
    if (added.empty()) return;
    std::size_t next = caret + added.size();
    SetText(text.substr(0, caret) + added + text.substr(caret));
    caret = std::min(next, text.size());
}

void InputField::OnKey(const std::string& key) {
    if (key == "Return" || key == "Keypad Enter") {
        Pointer::Select(nullptr);
        onEntered(text);
    } else if (key == "Left") {
        MoveCaret(Before(text, caret));
    } else if (key == "Right") {
        MoveCaret(After(text, caret));
    } else if (key == "Home") {
        MoveCaret(0);
    } else if (key == "End") {
        MoveCaret(text.size());
    } else if (isChosen && (key == "Backspace" || key == "Delete")) {
        SetText("");
    } else if (key == "Backspace" || key == "Delete") {
        std::size_t from = key == "Delete" ? caret : Before(text, caret);
        std::size_t to = key == "Delete" ? After(text, caret) : caret;
        SetText(text.substr(0, from) + text.substr(to));
        caret = std::min(from, text.size());
    }
}

void InputField::MoveCaret(std::size_t place) {
    isChosen = false;
    caret = place;
}
