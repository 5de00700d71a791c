#include "game/Scripts/GUI/Windows/Trader/FestivalBoxItem.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"
#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"

void FestivalBoxItem::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("priceText", priceText)("countText", countText)("slotBuyPrice", slotBuyPrice);
    fields("itemIcon", itemIcon)("unloadButton", unloadButton)("modeSwitcher", modeSwitcher);
}

void FestivalBoxItem::OnWake() {
    Owner = GetObject()->GetComponentInParent<UINewFestivalInterface>();
    unloadButton->onClick.Add(this, &FestivalBoxItem::DoUnload);
}

// ---- What it shows ----

void FestivalBoxItem::SetMode(Mode mode) {
    currentMode = mode;
    modeSwitcher->SetMode(int(mode));
    modeSwitcher->Refresh();
}

void FestivalBoxItem::ShowItem(const SharedItem& item, int price) {
    myItem = item;
    itemIcon->sprite = item->Data()->icon;
    countText->text = std::to_string(item->Count);
    priceText->text = std::to_string(price);
}

void FestivalBoxItem::ShowEmpty() {
    SetMode(Mode::Empty);
    myItem = nullptr;
    priceText->text = "???";
}

void FestivalBoxItem::ShowLoaded(const SharedItem& item) {
    SetMode(Mode::Selected);
    ShowItem(item, Owner->Trader->GetSellPrice(*item)->Count);
    unloadButton->GetObject()->SetActive(true);
}

void FestivalBoxItem::ShowCoin(const SharedItem& item) {
    SetMode(Mode::Selected);
    ShowItem(item, item->Count);
    unloadButton->GetObject()->SetActive(false);
}

void FestivalBoxItem::ShowBuy(const std::shared_ptr<ItemFlagged>& offer) {
    SetMode(offer->IsBought ? Mode::Sold : Mode::Buy);
    ShowItem(offer, EntityTrader::GetBuyPrice(*offer)->Count);
}

void FestivalBoxItem::ShowSlotBuy(bool isSellSlot) {
    SetMode(Mode::Slot);
    const EntityTrader& trader = *Owner->Trader;
    myItem = isSellSlot ? Item::Make(-1, 1) : std::make_shared<ItemFlagged>(0, 0);
    slotBuyPrice->text =
        std::to_string((isSellSlot ? trader.GetSellSlotPrice() : trader.GetBuySlotPrice())->Count);
}

// ---- Taps ----

void FestivalBoxItem::OnPointerClick(PointerEvent&) {
    OnTap();
}

void FestivalBoxItem::OnTap() {
    Ref<EntityTrader> trader = Owner->Trader;
    if (!trader) return;
    auto offer = std::dynamic_pointer_cast<ItemFlagged>(myItem);
    switch (currentMode) {
        case Mode::Empty:
            return PickItem(Item::Make(-1, 0));
        case Mode::Selected:
            if (myItem->id() != Item::CoinID()) return PickItem(myItem);
            // The other places move up.
            if (trader->GetReward(myItem)) Owner->Refresh();
            return;
        case Mode::Buy:
            if (trader->Buy(offer)) ShowBuy(offer);
            return;
        case Mode::Sold:
            return;
        case Mode::Slot:
            offer ? trader->BuyStockSlot() : trader->BuySellSlot();
            // What was missing may be on sale in a window that is open now.
            if (Owner->IsOpened()) Owner->Refresh();
    }
}

void FestivalBoxItem::PickItem(const SharedItem& target) {
    // By the time of the answer the cell may show something else.
    auto accept = [window = Owner, target, place = index] {
        if (!window) return;
        window->AddItem(target, place);
        Audio::Play("BoxPut");
    };
    Ref<EntityTrader> trader = Owner->Trader;
    UINewStorage::GetItem(
        target, accept, {},
        [trader](const ItemData* row) { return trader ? trader->GetMaxBuyCount(row) : 0; },
        [trader](const SharedItem& item) { return trader ? trader->GetSellPrice(*item) : item; },
        [window = Owner](const ItemData* row, const SharedItem& except) {
            return window ? window->ItemInListCount(row, except) : 0;
        });
}

void FestivalBoxItem::DoUnload() {
    Owner->RemoveItem(index);
}
