#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Storage/UISaleBuilding.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

void Show(Button* button, bool isVisible) {
    if (button) button->GetObject()->SetActive(isVisible);
}

}  // namespace

void UIConfirmBuyEntity::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("priceImage", priceImage)("priceText", priceText)("revert", revert)("ok", ok)("no", no);
    fields("toStorage", toStorage)("sale", sale)("pricePanel", pricePanel)("EditModeButton", EditModeButton);
    fields("confirmText", confirmText)("confirmTag", confirmTag);
}

void UIConfirmBuyEntity::OnWake() {
    WindowBase::OnWake();
    current.TakeLatest(this);
    if (ok) ok->onClick.Add(this, &UIConfirmBuyEntity::Accept);
    if (no) no->onClick.Add(this, &UIConfirmBuyEntity::Cancel);
    if (revert) revert->onClick.Add(this, [] { Map::instance()->DoFlip(); });
    if (toStorage) toStorage->onClick.Add(this, &UIConfirmBuyEntity::ToStorage);
    if (sale) sale->onClick.Add(this, &UIConfirmBuyEntity::Sale);
    if (EditModeButton) EditModeButton->onClick.Add(this, &UIConfirmBuyEntity::EditModeOn);
}

void UIConfirmBuyEntity::StartBuy(const EntityData* entity, bool takeMoney) {
    if (!IsOpened() && !TryOpen()) return;
    currentEntity = EntityBuilder::CreateDraggable(entity, takeMoney);
    if (currentEntity && takeMoney && (IsOpened() || Open())) ShowPrice(entity);
}

void UIConfirmBuyEntity::ShowPrice(const EntityData* entity) {
    pricePanel->SetActive(true);
    Show(toStorage, false);
    Show(sale, false);
    SharedItem price = EntityHelper::Price(entity);
    priceText->text = std::to_string(price->Count);
    if (price->Data()) priceImage->sprite = price->Data()->icon;
}

Routine UIConfirmBuyEntity::BuyNext(const EntityData* entity, bool takeMoney) {
    co_await Seconds(0.1f);
    StartBuy(entity, takeMoney);
}

bool UIConfirmBuyEntity::Open(EntityBase* entity) {
    if (IsOpened()) {
        if (entity == currentEntity) return false;
        Player::Current()->Entities->HideFoundations();
        currentEntity = entity;
        if (Player::Current()->Entities->FoundationsOn) EditModeOn();
    } else {
        currentEntity = entity;
        if (!WindowBase::Open()) return false;
    }
    // A purchase that found no room may have lost its window to another one.
    const EntityData* placed = entity->PlacedData();
    bool isStored = !Player::Current()->Entities->GetEntitiesInStorage(placed->id).empty();
    if (placed != entity->EntityData() && !isStored) {
        ShowPrice(placed);
        return true;
    }
    pricePanel->SetActive(false);
    auto map = entity->GetData<ComponentMapObjectData>();
    Show(toStorage, map && map->Storeable);
    Show(sale, !entity->EntityData()->shopPacks.empty());
    confirmText->GetObject()->SetActive(true);
    confirmText->text = Extensions::Localize(confirmTag);
    return true;
}

void UIConfirmBuyEntity::OnOpen() {
    pricePanel->SetActive(true);
    Map::OnDragFinalize.Add(this, &UIConfirmBuyEntity::OnDragFinalize);
    if (Player::Current()->Entities->FoundationsOn) EditModeOn();
    GameCamera::Objects usable;
    for (Button* button : {ok.Get(), revert.Get()}) {
        if (button) usable.push_back(button->GetObject());
    }
    GameCamera::Allow(this, MapRestrictions::None, {}, usable);
    WindowBase::OnOpen();
}

void UIConfirmBuyEntity::OnClose() {
    Map::OnDragFinalize.Remove(this, &UIConfirmBuyEntity::OnDragFinalize);
    Map::instance()->DragAccept();
    currentEntity = nullptr;
    GameCamera::Disallow(this);
    Player::Current()->Entities->HideFoundations();
    pricePanel->SetActive(false);
    confirmText->GetObject()->SetActive(false);
    WindowBase::OnClose();
}

// ---- Buttons ----

void UIConfirmBuyEntity::Accept() {
    if (Map::instance()->DragAccept()) Close();
}

void UIConfirmBuyEntity::Cancel() {
    if (Map::instance()->DragCancel()) Close();
}

void UIConfirmBuyEntity::ToStorage() {
    MapObject* dragged = Map::instance()->CurrenltyDragged();
    Ref<EntityBase> entity = dragged ? dragged->Entity() : nullptr;
    if (!entity) return;
    Map::instance()->DragCancel(true);
    if (Player::Current()->Entities->AddEntityInStorage(entity, false)) Close();
}

void UIConfirmBuyEntity::Sale() {
    // It stays in the player's hand until he has answered.
    if (MapObject* dragged = Map::instance()->CurrenltyDragged()) UISaleBuilding::Show(dragged->Entity());
}

void UIConfirmBuyEntity::EditModeOn() {
    if (EditModeButton) {
        EditModeButton->onClick.Clear();
        EditModeButton->onClick.Add(this, &UIConfirmBuyEntity::EditModeOff);
    }
    Player::Current()->Entities->ShowFoundations(currentEntity);
}

void UIConfirmBuyEntity::EditModeOff() {
    if (EditModeButton) {
        EditModeButton->onClick.Clear();
        EditModeButton->onClick.Add(this, &UIConfirmBuyEntity::EditModeOn);
    }
    Player::Current()->Entities->HideFoundations();
    Player::Current()->Entities->FoundationsOn = false;
}
