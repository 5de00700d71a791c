#include "game/Models/HouseView.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"

void HouseView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TargetImage", TargetImage);
}

void HouseView::Init(EntityBase* entity, const EntityData* row) {
    if (auto* site = dynamic_cast<EntityBuilder*>(entity)) row = site->Entity();
    if (row) SetImage(row->icon);
}

void HouseView::SetImage(const Sprite* sprite) {
    if (TargetImage) TargetImage->sprite = sprite;
}

void HouseView::SetFlip(bool isFlipped) {
    if (TargetImage) TargetImage->GetObject()->SetLocalScale({isFlipped ? -1.0f : 1.0f, 1, 1});
}
