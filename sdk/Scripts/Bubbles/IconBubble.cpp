#include "sdk/Scripts/Bubbles/IconBubble.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"

namespace {

// The longer side of an icon, in pixels.
constexpr float iconSize = 128;

}  // namespace

void IconBubble::Fields(FieldVisitor& fields) {
    BubbleButton::Fields(fields);
    fields("icon", icon)("iconGui", iconGui);
    fields.Method("Confirm", this, &IconBubble::Confirm);
}

void IconBubble::Set(const Sprite* sprite, std::function<void()> action) {
    if (icon) {
        icon->sprite = sprite;
        if (sprite) Fit(*sprite);
    }
    if (iconGui) iconGui->sprite = sprite;
    onClick = std::move(action);
}

void IconBubble::Fit(const Sprite& sprite) {
    SceneObject* picture = icon->GetObject();
    Vector2 size = sprite.Size();
    float before = std::exchange(fit, iconSize / std::max({size.x, size.y, iconSize}));
    picture->SetLocalScale(picture->LocalScale() * (fit / before));
    Vector3 middle((sprite.pivot.x - 0.5f) * size.x, (sprite.pivot.y - 0.5f) * size.y, 0);
    middle = Vector3::Scale(middle / sprite.pixelsPerUnit, picture->LocalScale());
    picture->SetLocalPosition(picture->LocalPosition() + middle - std::exchange(shift, middle));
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
