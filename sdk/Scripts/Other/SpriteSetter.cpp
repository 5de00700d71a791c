#include "sdk/Scripts/Other/SpriteSetter.h"

#include "engine/base/Fields.h"
#include "engine/view/SpriteRenderer.h"

void SpriteSetter::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sprites", sprites);
}

void SpriteSetter::Set(const Sprite* sprite) {
    for (const Ref<SpriteRenderer>& renderer : sprites) renderer->sprite = sprite;
}
