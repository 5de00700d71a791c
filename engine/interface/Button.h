#pragma once

#include "engine/base/Event.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvents.h"

class Image;
class Sprite;

// Something that answers a press. It shrinks a little under the finger, and shows its other pictures if it
// has any.
class Selectable : public Component, public IPointerDown, public IPointerUp {
public:
    bool interactable = true;
    const Sprite* pressedSprite = nullptr;
    const Sprite* disabledSprite = nullptr;
    float pressedScale = 0.95f;

    void Fields(FieldVisitor& fields) override;
    void Awake() override;
    void OnDisable() override;
    void SetInteractable(bool value);
    bool IsInteractable() const;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

protected:
    void Show(bool isPressed);

private:
    Ref<Image> image;
    const Sprite* normalSprite = nullptr;
    bool isShownPressed = false;
};

class Button : public Selectable, public IPointerClick {
public:
    Event<> onClick;

    void Fields(FieldVisitor& fields) override;
    void OnPointerClick(PointerEvent& event) override;
    // As if it had been tapped.
    void Press();
};

class Toggle : public Selectable, public IPointerClick {
public:
    Event<bool> onValueChanged;
    // Shown while it is on.
    Ref<SceneObject> mark;
    // Of the toggles below this object, one is on.
    Ref<SceneObject> group;

    void Fields(FieldVisitor& fields) override;
    void Awake() override;
    bool IsOn() const { return isOn; }
    void SetOn(bool value);
    void OnPointerClick(PointerEvent& event) override;

private:
    bool isOn = false;
};
