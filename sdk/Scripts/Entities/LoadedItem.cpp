#include "sdk/Scripts/Entities/LoadedItem.h"

#include "engine/base/Fields.h"
#include "engine/view/SpriteRenderer.h"

void LoadedItem::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("image", image);
}

void LoadedItem::Init(const Sprite* sprite) {
    image->sprite = sprite;
}
