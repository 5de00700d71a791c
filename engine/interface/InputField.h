#pragma once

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
    // In characters; 0 is without limit.
    int characterLimit = 0;
    Event<const std::string&> onValueChanged;
    Event<const std::string&> onEndEdit;

    void Fields(FieldVisitor& fields) override;
    void Awake() override;
    void Update() override;

    const std::string& GetText() const { return text; }
    void SetText(const std::string& value);

    void OnPointerClick(PointerEvent& event) override;
    void OnDeselect() override;
    void OnText(const std::string& letters) override;
    void OnKey(const std::string& key) override;

private:
    void Show();

    std::string text;
    bool isEditing = false;
};
