#include "game/Scripts/GUI/Windows/Storage/UISaleItem.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/User/Player.h"

void UISaleItem::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("saleButton", saleButton)("itemImage", itemImage)("itemForLoadText", itemForLoadText);
    fields("priceText", priceText)("upButton", upButton)("downButton", downButton)("closeButton",
                                                                                   closeButton);
}

void UISaleItem::Init(const SharedItem& item) {
    selectedItem = item->Data();
    selectedEntity = nullptr;
    itemImage->sprite = selectedItem->icon;
    int owned = Owned();
    count = owned == 1 ? 1 : owned / 2;
    Show();
}

void UISaleItem::Init(const EntityData* entity) {
    selectedItem = nullptr;
    selectedEntity = entity;
    itemImage->sprite = entity->icon;
    count = 1;
    Show();
}

int UISaleItem::Owned() const {
    if (selectedItem) return Player::Current()->Items->ItemCount(selectedItem->id);
    if (!selectedEntity) return 0;
    return int(Player::Current()->Entities->GetEntitiesInStorage(selectedEntity->id).size());
}

int UISaleItem::GetEntityPriceCoin() const {
    if (!selectedEntity) return 0;
    SharedItem price = selectedEntity->SellPrice(Player::Active());
    return RoundEven(double(price->Worth()) * 0.5);
}

int UISaleItem::UnitPrice() const {
    return selectedItem ? selectedItem->BasicPrice : GetEntityPriceCoin();
}

void UISaleItem::SetCount(int value) {
    if ((!selectedItem && !selectedEntity) || value < 1 || value > Owned()) return;
    count = value;
    Show();
}

void UISaleItem::Show() {
    itemForLoadText->text = std::to_string(count) + "/" + std::to_string(Owned());
    priceText->text = std::to_string(std::int64_t(count) * UnitPrice());
}

void UISaleItem::SaleItem() {
    PlayerItems& items = *Player::Current()->Items;
    // The stock may have shrunk while the window was open.
    int sold = std::min(count, Owned());
    int price = LimitToInt(std::int64_t(sold) * UnitPrice());
    if (selectedItem) {
        if (sold > 0 && !items.RemoveItem(selectedItem, sold, GetObject(), StatisticTag::SALE)) sold = 0;
    } else {
        for (int i = 0; i < sold; ++i) Player::Current()->Entities->RemoveEntityFromStorage(selectedEntity);
    }
    if (sold > 0) items.AddItem(items.Coins()->id(), price, GetObject(), StatisticTag::SALE);
    Close();
    GUIManager::ResumeWork();
}

void UISaleItem::OnOpen() {
    WindowBase::OnOpen();
    saleButton->onClick.Add(this, &UISaleItem::SaleItem);
    upButton->onClick.Add(this, &UISaleItem::Up);
    downButton->onClick.Add(this, &UISaleItem::Down);
    closeButton->onClick.Add(this, [this] { Close(); });
}

void UISaleItem::OnClose() {
    for (const Ref<Button>& button : {saleButton, upButton, downButton, closeButton}) {
        button->onClick.Clear();
    }
    WindowBase::OnClose();
}
