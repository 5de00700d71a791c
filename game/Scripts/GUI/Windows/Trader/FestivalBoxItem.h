#pragma once

#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class EntityModeSwitcher;
class Image;
class ItemFlagged;
class Label;
class UINewFestivalInterface;

// A place in the trader's window: an offer, goods for him, coins from him, or a place that can be bought.
class FestivalBoxItem : public GUIItem, public IPointerClick {
public:
    enum class Mode { Empty, Selected, Buy, Sold, Slot };

    Ref<Label> priceText;
    Ref<Label> countText;
    Ref<Label> slotBuyPrice;
    Ref<Image> itemIcon;
    Ref<Button> unloadButton;
    // One look for each mode.
    Ref<EntityModeSwitcher> modeSwitcher;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnPointerClick(PointerEvent& event) override;

    void ShowEmpty();
    void ShowLoaded(const SharedItem& item);
    void ShowCoin(const SharedItem& item);
    void ShowBuy(const std::shared_ptr<ItemFlagged>& offer);
    void ShowSlotBuy(bool isSellSlot);

    Mode CurrentMode() const { return currentMode; }
    void OnTap();
    void DoUnload();

private:
    void SetMode(Mode mode);
    void ShowItem(const SharedItem& item, int price);
    void PickItem(const SharedItem& target);

    Mode currentMode = Mode::Empty;
    SharedItem myItem;
    Ref<UINewFestivalInterface> Owner;
};
