#include "engine/interface/Button.h"

#include "engine/base/Fields.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void Selectable::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("interactable", interactable)("pressedSprite", pressedSprite)("disabledSprite", disabledSprite);
    fields("pressedColor", pressedColor)("disabledColor", disabledColor)("pressedScale", pressedScale);
}

void Selectable::Awake() {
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
    if (auto* image = GetComponent<Image>()) {
        image->stateSprite = !interactable ? disabledSprite : isPressed ? pressedSprite : nullptr;
        image->stateColor = !interactable ? (disabledSprite ? Color::White() : disabledColor)
                            : isPressed   ? pressedColor
                                          : Color::White();
    }
    if (isShownPressed == isPressed) return;
    isShownPressed = isPressed;
    SceneObject* object = GetObject();
    if (isPressed) {
        restScale = object->LocalScale();
        shownScale = restScale * pressedScale;
        object->SetLocalScale(shownScale);
    } else if (object->LocalScale() == shownScale) {
        // Otherwise something else moves the scale by now, and knows better where it ends.
        object->SetLocalScale(restScale);
    }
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
