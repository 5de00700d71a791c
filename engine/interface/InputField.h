#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"

class Label;

// A line of text that the player types.
class InputField : public Component, public IPointerClick, public IDeselect, public ITyping {
public:
    Ref<Label> label;
    // Shown while nothing is typed.
    Ref<Label> placeholder;
    bool usable = true;
    // In characters; 0 is without limit.
    int maxCharacters = 0;
    Event<const std::string&> onChange;
    // With the Enter key.
    Event<const std::string&> onEntered;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override;
    void OnDisabled() override;

    const std::string& GetText() const { return text; }
    void SetText(const std::string& value);
    // From now on, whatever is typed goes here.
    void Edit();
    // The same, but the first letter replaces what is there.
    void EditAnew();

    void OnPointerClick(PointerEvent& event) override;
    void OnDeselect() override;
    bool IsTyping() const override { return isEditing; }
    void OnText(const std::string& letters) override;
    void OnKey(const std::string& key) override;

private:
    void Show();
    void MoveCaret(std::size_t place);

    std::string text;
    // Where the next letter goes, in bytes.
    std::size_t caret = 0;
    bool isEditing = false;
    // The whole text, to be replaced.
    bool isChosen = false;
};
