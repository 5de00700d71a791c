#include "game/Scripts/GUI/Windows/Port/UIPortOrderItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/motion/TweenScale.h"
#include "engine/scene/SceneObject.h"

void UIPortOrderItem::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("button", button)("label", label)("icon", icon)("box", box)("top", top)("list", list);
    fields("topAlphaTweener", topAlphaTweener)("checkMarkScaleTweener", checkMarkScaleTweener);
}

void UIPortOrderItem::OnWake() {
    button->onClick.Add(this, [this] {
        if (Action clicked = onClick) clicked(index, this);
    });
    checkMarkScaleTweener->method = TweenMethod::BounceIn;
    checkMarkScaleTweener->duration = 0.2f;
    topAlphaTweener->duration = 0.2f;
}

void UIPortOrderItem::Set(bool active, bool opened, bool, const Sprite* picture, int amount, Action clicked) {
    GetObject()->SetActive(active);
    if (!active) return;
    label->text = std::to_string(amount);
    if (opened) {
        Complete();
    } else if (done) {
        return Done();
    } else {
        SetDetailsShown(true);
        topAlphaTweener->PlayReverse();
        checkMarkScaleTweener->PlayReverse();
    }
    icon->sprite = picture;
    onClick = std::move(clicked);
}

void UIPortOrderItem::SetDetailsShown(bool value) {
    label->SetEnabled(value);
    list->SetEnabled(value);
    icon->SetEnabled(value);
}

void UIPortOrderItem::Complete() {
    SetDetailsShown(true);
    topAlphaTweener->PlayReverse();
    checkMarkScaleTweener->PlayForward();
}

void UIPortOrderItem::Done() {
    done = true;
    topAlphaTweener->PlayForward();
    checkMarkScaleTweener->PlayReverse();
    SetDetailsShown(false);
}
