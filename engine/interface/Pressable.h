#pragma once

#include "engine/base/Color.h"
#include "engine/base/Vector3.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"

class Sprite;

// Something that answers a press. Its own image shows how it stands, by another picture or a colour, and it
// shrinks a little under the finger.
class Pressable : public Component, public IPointerDown, public IPointerUp {
public:
    bool usable = true;
    // None keeps the image's own.
    const Sprite* pressedSprite = nullptr;
    const Sprite* disabledSprite = nullptr;
    Color pressedColor = Color::White();
    Color disabledColor{0.8f, 0.8f, 0.8f, 0.6f};

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnDisabled() override;
    void SetUsable(bool value);
    // As the groups above allow.
    bool IsUsable() const;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    void Show(bool isPressed);

    bool isShownPressed = false;
    Vector3 restScale;
    Vector3 shownScale;
};
