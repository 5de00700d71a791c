#include "game/Scripts/GUI/Windows/Trader/FestivalSellBoxItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Drawing/Materials.h"

void FestivalSellBoxItem::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("priceText", priceText)("itemCountText", itemCountText)("itemIcon", itemIcon)("okIcon", okIcon);
    fields("Owner", Owner);
}

void FestivalSellBoxItem::ShowItem(const std::shared_ptr<ItemFlagged>& offer) {
    if (offer->IsBought) return ShowEmpty(offer->Data()->icon);
    myItem = offer;
    ShowSold(false);
    priceText->text = std::to_string(EntityTrader::GetBuyPrice(*offer)->Count);
    itemIcon->sprite = offer->Data()->icon;
    itemCountText->text = "x" + std::to_string(offer->Count);
}

void FestivalSellBoxItem::ShowEmpty(const Sprite* sprite) {
    myItem = nullptr;
    ShowSold(true);
    itemIcon->sprite = sprite;
}

void FestivalSellBoxItem::ShowSold(bool isSold) {
    priceText->GetObject()->GetParent()->SetActive(!isSold);
    itemCountText->SetEnabled(!isSold);
    okIcon->SetEnabled(isSold);
    itemIcon->material = isSold ? Materials::Get(MaterialType::Grayscale) : nullptr;
}

void FestivalSellBoxItem::OnPointerClick(PointerEvent&) {
    auto offer = myItem;
    if (offer && Owner && Owner->Trader && Owner->Trader->Buy(offer)) ShowItem(offer);
}
