#include "sdk/Scripts/Entities/TableItem.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/ItemTableController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void TableItem::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("altered", altered)("CustomGrowthSprites", CustomGrowthSprites);
    fields("CustomDropSprite", CustomDropSprite);
}

void TableItem::OnEnabled() {
    GameCamera::OnClickEntity.Add(this, &TableItem::Entity);
}
void TableItem::OnDisabled() {
    GameCamera::OnClickEntity.Remove(this, &TableItem::Entity);
}

SceneObject* TableItem::Entity(SceneObject* target, bool isLongPress) {
    return isLongPress && target == GetObject() ? Owner->GetObject() : target;
}

void TableItem::SetIsClickable(bool value) {
    isClickable = value;
    if (value) {
        GetObject()->layer = LayersManager::clickerLayer;
        collider = Extensions::GetComponentForced<BoxCollider>(GetObject());
        FitCollider();
    } else if (collider) {
        DestroyNow(collider);
    }
}

// It can be touched just as well however large its picture is.
void TableItem::FitCollider() {
    if (!collider || !autoScale) return;
    float size = 0.5f / GetObject()->LocalScale().x;
    collider->size = {size, size, 2 * size};
    collider->center = {0, 0, -size};
}

void TableItem::Set(const Sprite* picture) {
    GetObject()->SetActive(picture != nullptr);
    auto renderer = GetObject()->GetComponent<SpriteRenderer>();
    if (!picture || renderer->sprite == picture) return;
    renderer->sprite = picture;
    if (!autoScale) return;
    Vector2 size = picture->Size();
    GetObject()->SetLocalScale(Vector3::One() * (targetSize / std::max(size.x, size.y) * targetScale));
    FitCollider();
}

void TableItem::Reset() {
    Drop = nullptr;
    GetObject()->SetActive(false);
}

bool TableItem::TryClaim() {
    auto product = std::dynamic_pointer_cast<EntityDrop>(Drop);
    ComponentJobQueueData* queue = Owner->Data;
    if (!product || !queue->Entity()->GetPlayer()->IsCurrent()) return false;
    return queue->ClaimDrop(product, Owner->SplitDrop);
}
