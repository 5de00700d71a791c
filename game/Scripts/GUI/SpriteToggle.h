#pragma once

#include "sdk/Scripts/GUI/GUIItem.h"

class Image;
class Sprite;

// Shows whether something is on. Without a picture for off it is dimmed.
class SpriteToggle : public GUIItem {
public:
    const Sprite* activeSprite = nullptr;
    const Sprite* passiveSprite = nullptr;
    Ref<Image> image;

    void Fields(FieldVisitor& fields) override;
    bool Active() const { return isChecked; }
    void SetActive(bool value);

private:
    bool isChecked = true;
};
