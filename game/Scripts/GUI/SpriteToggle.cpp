#include "game/Scripts/GUI/SpriteToggle.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/view/Sprite.h"

void SpriteToggle::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("activeSprite", activeSprite)("passiveSprite", passiveSprite)("image", image);
}

void SpriteToggle::SetActive(bool value) {
    isChecked = value;
    if (passiveSprite) {
        image->sprite = isChecked ? activeSprite : passiveSprite;
    } else {
        image->color = Color::White().WithAlpha(isChecked ? 1 : 0.5f);
    }
}
