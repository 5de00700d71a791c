#include "game/Scripts/GUI/Cells/DeliveryItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void DeliveryItemPrefab::Fields(FieldVisitor& fields) {
    ItemPrefab::Fields(fields);
    fields("Mark", Mark)("ImageButton", ImageButton);
}

void DeliveryItemPrefab::OnWake() {
    ItemPrefab::OnWake();
    UIItemHInt::ShowOnTap(this, ImageButton, Item);
}

void DeliveryItemPrefab::Init(const SharedItem& component) {
    Item = component;
    Mark->SetActive(Player::Current()->Items->ItemCount(component->id()) >= component->Count);
    ItemPrefab::Init(component);
}
