#include "game/Scripts/GUI/Windows/Storage/StorageItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Storage/UILoadGoods.h"
#include "game/Scripts/GUI/Windows/Storage/UISaleItem.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/User/Player.h"

void StorageItem::Fields(FieldVisitor& fields) {
    ClickableItemPrefab::Fields(fields);
    fields("saleButton", saleButton);
}

void StorageItem::OnWake() {
    ClickableItemPrefab::OnWake();
    if (saleButton) saleButton->onClick.Add(this, &StorageItem::Sale);
}

void StorageItem::Init(const SharedItem& item) {
    myItem = item;
    entityData = nullptr;
    showHint = true;
    myId = item->id();
    ItemPrefab::Init(myId);
    countText->text = std::to_string(item->Count - UILoadGoods::Promised(item->Data()));
    ShowSaleButton(item->Data()->BasicPrice > 0);
}

void StorageItem::Init(const EntityData* entity) {
    myItem = nullptr;
    entityData = entity;
    showHint = true;
    SetImage(entity->icon);
    countText->text = std::to_string(Player::Current()->Entities->GetEntitiesInStorage(entity->id).size());
    ShowSaleButton(true);
}

void StorageItem::ShowSaleButton(bool isForSale) {
    if (saleButton) saleButton->GetObject()->SetActive(isForSale && !UILoadGoods::IsSelecting());
}

void StorageItem::ShowHint() {
    auto* hint = showHint ? GUIManager::GetWindow<UIItemHInt>() : nullptr;
    if (!hint) return;
    if (myItem) {
        hint->Init(myItem);
    } else {
        hint->Init(entityData);
    }
}

void StorageItem::OnPointerDown(PointerEvent& event) {
    if (UILoadGoods::IsSelecting()) {
        if (myItem) UILoadGoods::Instance()->SelectItem(myItem->Data());
    } else {
        ClickableItemPrefab::OnPointerDown(event);
    }
}

void StorageItem::Sale() {
    auto* window = GUIManager::GetWindow<UISaleItem>();
    if (!window) return;
    if (myItem) {
        window->Init(myItem);
    } else {
        window->Init(entityData);
    }
    GUIManager::KeepWork([window] { window->Open(); });
}
