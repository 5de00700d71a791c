#include "sdk/Scripts/ClickerManager/ClickerObjectIcon.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Drawing/Billboard.h"

void ClickerObjectIcon::Fields(FieldVisitor& fields) {
    ClickerObject::Fields(fields);
    fields("image", image);
}

void ClickerObjectIcon::OnInit() {
    ClickerObject::OnInit();
    if (image && Info) image->sprite = Info->Icon;
}

void ClickerObjectIcon::OnCollected() {
    SetIsClickable(false);
    TweenScaleMulti::Begin(GetObject(), 0.08f, GetObject()->LocalScale(),
                           {{1, 1, 1}, {1.2f, 0.9f, 1.2f}, {1.15f, 1.15f, 1.15f}, {1.3f, 1.3f, 1.3f}});
    Vanish(0.08f, 0.1f);
}

void ClickerObjectIcon::Reset() {
    ClickerObject::Reset();
    cldr->size = {1, 1, 0.1f};
    if (!GetObject()->GetComponentInChildren<Billboard>(true)) GetObject()->AddComponent<Billboard>();
    image = GetObject()->GetComponentInChildren<SpriteRenderer>(true);
    if (!image) image = GetObject()->AddComponent<SpriteRenderer>();
}
