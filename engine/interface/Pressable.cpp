#include "engine/interface/Pressable.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void Pressable::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("usable", usable)("pressedSprite", pressedSprite)("disabledSprite", disabledSprite);
    fields("pressedColor", pressedColor)("disabledColor", disabledColor);
}

void Pressable::OnWake() {
    Show(false);
}

void Pressable::OnDisabled() {
    Show(false);
}

void Pressable::SetUsable(bool value) {
    usable = value;
    Show(false);
}

bool Pressable::IsUsable() const {
    return usable && WidgetGroup::IsUsable(GetObject());
}

void Pressable::Show(bool isPressed) {
    if (auto image = GetComponent<Image>()) {
        image->stateSprite = !usable ? disabledSprite : isPressed ? pressedSprite : nullptr;
        image->stateColor = !usable     ? (disabledSprite ? Color::White() : disabledColor)
                            : isPressed ? pressedColor
                                        : Color::White();
    }
    if (isShownPressed == isPressed) return;
    isShownPressed = isPressed;
    SceneObject* object = GetObject();
    if (isPressed) {
        restScale = object->LocalScale();
        shownScale = restScale * 0.95f;
        object->SetLocalScale(shownScale);
    } else if (object->LocalScale() == shownScale) {
        // Otherwise something else moves the scale by now, and knows better where it ends.
        object->SetLocalScale(restScale);
    }
}

void Pressable::OnPointerDown(PointerEvent&) {
    if (IsUsable() && WidgetGroup::IsClickable(GetObject())) Show(true);
}
void Pressable::OnPointerUp(PointerEvent&) {
    Show(false);
}
