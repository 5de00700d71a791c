#include "sdk/Scripts/Bubbles/IconBubble.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"

void IconBubble::Fields(FieldVisitor& fields) {
    BubbleButton::Fields(fields);
    fields("icon", icon)("iconGui", iconGui);
    fields.Method("Confirm", this, &IconBubble::Confirm);
}

void IconBubble::Set(const Sprite* sprite, std::function<void()> action) {
    if (icon) icon->sprite = sprite;
    if (iconGui) iconGui->sprite = sprite;
    onClick = std::move(action);
}

void IconBubble::SetRotation(float angle) {
    SceneObject* picture = icon ? icon->GetObject() : iconGui ? iconGui->GetObject() : nullptr;
    if (!picture || picture == GetObject()) return;
    auto turn = [](SceneObject* object, float degrees) {
        object->SetLocalRotation(object->LocalRotation() * Quaternion::Euler(0, 0, degrees));
    };
    turn(GetObject(), -angle);
    turn(picture, angle);
}
