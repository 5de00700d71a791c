#include "engine/interface/Button.h"

#include "engine/base/Fields.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void Selectable::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("interactable", interactable)("pressedSprite", pressedSprite)("disabledSprite", disabledSprite);
    fields("pressedScale", pressedScale);
}

void Selectable::Awake() {
    image = GetComponent<Image>();
    if (image) normalSprite = image->sprite;
    Show(false);
}

void Selectable::OnDisable() {
    Show(false);
}

void Selectable::SetInteractable(bool value) {
    interactable = value;
    Show(false);
}

bool Selectable::IsInteractable() const {
    return interactable && CanvasGroup::IsInteractable(GetObject());
}

void Selectable::Show(bool isPressed) {
    if (image) {
        const Sprite* wanted = !interactable ? disabledSprite : isPressed ? pressedSprite : nullptr;
        image->sprite = wanted ? wanted : normalSprite;
    }
    if (isShownPressed == isPressed) return;
    isShownPressed = isPressed;
    GetObject()->SetLocalScale(GetObject()->LocalScale() * (isPressed ? pressedScale : 1 / pressedScale));
}

void Selectable::OnPointerDown(PointerEvent&) {
    if (IsInteractable()) Show(true);
}
void Selectable::OnPointerUp(PointerEvent&) {
    Show(false);
}

void Button::Fields(FieldVisitor& fields) {
    Selectable::Fields(fields);
    fields.Method("Press", this, &Button::Press);
}

void Button::OnPointerClick(PointerEvent&) {
    Press();
}

void Button::Press() {
    if (IsInteractable()) onClick();
}

void Toggle::Fields(FieldVisitor& fields) {
    Selectable::Fields(fields);
    fields("isOn", isOn)("mark", mark)("group", group);
}

void Toggle::Awake() {
    Selectable::Awake();
    if (mark) mark->SetActive(isOn);
}

void Toggle::SetOn(bool value) {
    if (isOn == value) return;
    isOn = value;
    if (mark) mark->SetActive(isOn);
    if (isOn && group) {
        for (Toggle* other : group->GetComponentsInChildren<Toggle>(true)) {
            if (other != this && other->group == group) other->SetOn(false);
        }
    }
    onValueChanged(isOn);
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (IsInteractable() && !(group && isOn)) SetOn(!isOn);
}
