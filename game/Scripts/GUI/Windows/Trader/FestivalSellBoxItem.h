#pragma once

#include <memory>

#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/GUI/GUIItem.h"

class Image;
class ItemFlagged;
class Label;
class Sprite;
class UINewFestivalInterface;

// A small cell for one of the trader's offers, which a tap buys.
class FestivalSellBoxItem : public GUIItem, public IPointerClick {
public:
    // In a panel of its own.
    Ref<Label> priceText;
    Ref<Label> itemCountText;
    Ref<Image> itemIcon;
    // Over what is sold.
    Ref<Image> okIcon;
    Ref<UINewFestivalInterface> Owner;

    void Fields(FieldVisitor& fields) override;
    void OnPointerClick(PointerEvent& event) override;
    void ShowItem(const std::shared_ptr<ItemFlagged>& offer);
    void ShowEmpty(const Sprite* sprite);

private:
    void ShowSold(bool isSold);

    std::shared_ptr<ItemFlagged> myItem;
};
