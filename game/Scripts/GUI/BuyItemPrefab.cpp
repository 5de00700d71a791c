#include "game/Scripts/GUI/BuyItemPrefab.h"

#include <string>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "game/Scripts/Payment.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void BuyItemPrefab::Fields(FieldVisitor& fields) {
    ItemPrefab::Fields(fields);
    fields("price", price)("buyItemButton", buyItemButton)("okImage", okImage)("ImageButton", ImageButton);
}

void BuyItemPrefab::OnWake() {
    UIItemHInt::ShowOnTap(this, ImageButton, myItem);
}

void BuyItemPrefab::Init(const SharedItem& item, std::function<void()> refresh, StatisticTag tag,
                         SceneObject* source) {
    myItem = item;
    refreshParent = std::move(refresh);
    myTag = tag;
    myObject = source;
    Init(item->id());
    CheckEnough();
}

void BuyItemPrefab::CheckEnough() {
    int need = myItem->Count;
    int have = Player::Current()->Items->ItemCount(myItem->id());
    ShowNeed(have, need);
    okImage->SetEnabled(have >= need);
    buyItemButton->GetObject()->SetActive(have < need);
    if (have >= need) return;
    buyItemButton->onClick.Clear();
    buyItemButton->onClick.Add(this, &BuyItemPrefab::BuyItem);
    gemPrice = Payment::GetHardPrice(Item::Make(myItem->id(), need - have));
    price->text = std::to_string(gemPrice);
}

void BuyItemPrefab::BuyItem() {
    Payment::PurchaseShortage({myItem}, myTag, refreshParent, {}, myObject);
}
