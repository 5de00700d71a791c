#pragma once

#include "engine/base/Vector3.h"
#include "sdk/Scripts/Bubbles/BubbleButton.h"

class Image;
class Sprite;
class SpriteRenderer;

// A bubble that shows a picture: in the world, in a widget, or both.
class IconBubble : public BubbleButton {
public:
    Ref<SpriteRenderer> icon;
    Ref<Image> iconGui;

    void Fields(FieldVisitor& fields) override;
    // The action may be none.
    void Set(const Sprite* sprite, std::function<void()> action);
    void Confirm() { OnTap(); }
    // The frame points away from the middle of the arc, the picture stays upright.
    void SetRotation(float angle) override;

private:
    // Pictures of buildings are larger than icons and would hide the frame, and they aren't held by their
    // middle.
    void Fit(const Sprite& sprite);

    float fit = 1;
    Vector3 shift;
};
