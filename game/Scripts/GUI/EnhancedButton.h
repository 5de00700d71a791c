#pragma once

#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector3.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"

class Image;

// Gives a button its feel: it grows under the pointer, shrinks while pressed, glows and clicks.
class EnhancedButton : public Component, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    Vector3 hover{1.1f, 1.1f, 1.1f};
    Vector3 pressed{0.9f, 0.9f, 0.9f};
    float duration = 0.1f;
    Color hoverColor{0.2f, 0.2f, 0.2f};
    Color pressedColor{0.1f, 0.1f, 0.1f};
    // The sound of a press.
    std::string audioClip = "tap";

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override { OnHover(false, event); }
    void OnHover(bool isOver, const PointerEvent& event);
    void Pump();

private:
    void Press(bool isPressed, const PointerEvent& event);
    void ScaleTo(const Vector3& factor, float seconds);

    // When it woke.
    Vector3 mScale;
    Ref<Image> image;
    // Pictures of the button that glow with it.
    std::vector<Ref<Image>> decor;
};
