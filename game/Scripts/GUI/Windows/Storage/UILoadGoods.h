#pragma once

#include "engine/base/Static.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"

class MainSlider;

// The panel in the storage window where the player says how much of which item to take.
class UILoadGoods : public Component {
public:
    Ref<Button> sendOrder;
    Ref<Button> closeButton;
    Ref<Button> upButton;
    Ref<Button> downButton;
    Ref<Image> itemImage;
    Ref<Label> itemLoadProgressText;
    Ref<Label> itemNameText;
    Ref<Label> priceText;
    Ref<MainSlider> progressBar;

    static Ref<UILoadGoods> Instance() { return current; }
    // The player is choosing.
    static bool IsSelecting();
    // How many of the item lie in the trader's places, but for the one that the player is filling.
    static int Promised(const ItemData* item);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    void Init(const SharedItem& item, UINewStorage::Action selected, UINewStorage::Action canceled,
              UINewStorage::ItemLimiter limiter, UINewStorage::PriceCalculator calculator,
              UINewStorage::LoadedCount loaded);
    void SelectItem(const ItemData* row);
    void Up();
    void Down();
    void AcceptItem();

private:
    void OnStorageClosed();
    void ShowCount();

    inline static ::Instance<UILoadGoods> current;
    SharedItem itemTarget;
    const ItemData* itemSelected = nullptr;
    int currentCount = 0;
    int currentMax = 0;
    UINewStorage::Action onSelected;
    UINewStorage::Action onCanceled;
    UINewStorage::ItemLimiter itemLimiter;
    UINewStorage::PriceCalculator priceCalculator;
    UINewStorage::LoadedCount loadedCount;
};
