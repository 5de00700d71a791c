#include "game/Scripts/GUI/EnhancedButton.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/interface/Image.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/motion/TweenColor.h"
#include "engine/motion/TweenScale.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIManager.h"

using SpriteMode = GUIManager::SpriteMode;

void EnhancedButton::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("hover", hover)("pressed", pressed)("duration", duration);
    fields("hoverColor", hoverColor)("pressedColor", pressedColor)("audioClip", audioClip);
}

void EnhancedButton::OnWake() {
    mScale = GetObject()->LocalScale();
    image = GetComponent<Image>();
    if (!image) return;
    for (Image* other : GetObject()->GetComponentsInChildren<Image>(true)) {
        if (other != image && other->GetComponent<TweenColor>()) decor.emplace_back(other);
    }
}

void EnhancedButton::OnEnabled() {
    for (const Ref<Image>& other : decor) other->color = Color::Black();
}

void EnhancedButton::OnDisabled() {
    if (auto tween = GetComponent<TweenScale>()) tween->SetEnabled(false);
    GetObject()->SetLocalScale(mScale);
    if (!image) return;
    if (auto tween = GetComponent<TweenColor>()) tween->SetEnabled(false);
    GUIManager::ToggleSpriteMode({image}, SpriteMode::Normal);
    image->color = Color::White();
}

void EnhancedButton::ScaleTo(const Vector3& factor, float seconds) {
    auto* tween = TweenScale::Begin(GetObject(), seconds, Vector3::Scale(mScale, factor));
    tween->method = TweenMethod::EaseInOut;
}

void EnhancedButton::OnPointerDown(PointerEvent& event) {
    if (WidgetGroup::IsClickable(GetObject())) Press(true, event);
}
void EnhancedButton::OnPointerUp(PointerEvent& event) {
    Press(false, event);
}

void EnhancedButton::Press(bool isPressed, const PointerEvent& event) {
    bool isHovered = event.IsOver(GetObject());
    ScaleTo(isPressed ? pressed : isHovered ? hover : Vector3::One(), duration);
    if (isPressed && !audioClip.empty()) Audio::Play(audioClip);
    if (!image) return;
    if (image->color == Color::White()) {
        GUIManager::ToggleSpriteMode({image}, SpriteMode::Additive);
        image->color = Color::Black();
    }
    Color wanted = isPressed ? pressedColor : isHovered ? hoverColor : Color::Black();
    for (const Ref<Image>& other : decor) TweenColor::Begin(other->GetObject(), duration, wanted);
    TweenColor* tween = TweenColor::Begin(GetObject(), duration, wanted);
    if (isPressed) return;
    tween->onFinished.Add(this, [this] {
        GUIManager::ToggleSpriteMode({image}, SpriteMode::Normal);
        image->color = Color::White();
        for (const Ref<Image>& other : decor) {
            other->color = Color::White();
            TweenColor::Begin(other->GetObject(), duration, Color::White());
        }
    });
}

void EnhancedButton::OnHover(bool isOver, const PointerEvent& event) {
    if (!event.pressed) ScaleTo(isOver ? hover : Vector3::One(), duration);
}

void EnhancedButton::Pump() {
    if (!image) return;
    GetObject()->SetLocalScale(Vector3::Scale(mScale, pressed));
    TweenScale::Begin(GetObject(), 0.5f, Vector3::Scale(mScale, hover));
}
