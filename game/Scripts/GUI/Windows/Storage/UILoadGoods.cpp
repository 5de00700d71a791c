#include "game/Scripts/GUI/Windows/Storage/UILoadGoods.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UILoadGoods::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sendOrder", sendOrder)("closeButton", closeButton)("upButton", upButton)("downButton",
                                                                                     downButton);
    fields("itemImage", itemImage)("itemLoadProgressText", itemLoadProgressText)("itemNameText",
                                                                                 itemNameText);
    fields("priceText", priceText)("progressBar", progressBar);
}

void UILoadGoods::OnWake() {
    current.TakeLatest(this);
    sendOrder->onClick.Add(this, &UILoadGoods::AcceptItem);
    upButton->onClick.Add(this, &UILoadGoods::Up);
    downButton->onClick.Add(this, &UILoadGoods::Down);
    GetObject()->GetComponentInParent<UINewStorage>()->OnThisClosed.Add(this, &UILoadGoods::OnStorageClosed);
}

bool UILoadGoods::IsSelecting() {
    return current && current->GetObject()->IsActive();
}

int UILoadGoods::Promised(const ItemData* item) {
    auto trader = UINewFestivalInterface::Instance();
    return trader ? trader->ItemInListCount(item, IsSelecting() ? current->itemTarget : nullptr) : 0;
}

void UILoadGoods::Init(const SharedItem& item, UINewStorage::Action selected, UINewStorage::Action canceled,
                       UINewStorage::ItemLimiter limiter, UINewStorage::PriceCalculator calculator,
                       UINewStorage::LoadedCount loaded) {
    itemTarget = item;
    itemSelected = nullptr;
    onSelected = std::move(selected);
    onCanceled = std::move(canceled);
    itemLimiter = limiter ? std::move(limiter) : [](const ItemData*) { return 999; };
    priceCalculator = calculator ? std::move(calculator) : [](const SharedItem& stack) {
        return Item::Coins(LimitToInt(stack->Worth()));
    };
    loadedCount = loaded ? std::move(loaded) : [](const ItemData*, const SharedItem&) { return 0; };
    currentCount = item->Count;
    SelectItem(item->Data());
}

void UILoadGoods::SelectItem(const ItemData* row) {
    if (!itemTarget) return;
    itemImage->SetEnabled(row != nullptr);
    if (!row) {
        itemNameText->text.clear();
        currentCount = currentMax = 0;
    } else if (row != itemSelected) {
        itemNameText->text = Extensions::CapitalLocalize(row->name);
        itemImage->sprite = row->icon;
        int owned = Player::Current()->Items->ItemCount(row->id);
        currentMax = std::min(itemLimiter(row), owned - loadedCount(row, itemTarget));
        currentCount = currentMax > 0 ? std::max(currentCount, 1) : 0;
    }
    itemSelected = row;
    ShowCount();
}

void UILoadGoods::ShowCount() {
    int shown = std::clamp(currentCount, 0, std::max(currentMax, 0));
    float share = currentMax > 0 ? float(shown) / float(currentMax) : 0;
    progressBar->SetAnimated(share, 1, Easing::easeOutBounce);
    itemLoadProgressText->text = std::to_string(shown) + "/" + std::to_string(std::max(currentMax, 0));
    bool isPriced = itemSelected && shown > 0;
    priceText->text = std::to_string(isPriced ? priceCalculator(Item::Make(itemSelected, shown))->Count : 0);
}

void UILoadGoods::Up() {
    if (currentCount >= currentMax) return;
    ++currentCount;
    ShowCount();
}

void UILoadGoods::Down() {
    if (currentCount <= 0) return;
    currentCount = std::min(currentCount, currentMax) - 1;
    ShowCount();
}

void UILoadGoods::AcceptItem() {
    if (!itemTarget) return;
    itemTarget->SetData(itemSelected);
    itemTarget->Count = std::clamp(currentCount, 0, std::max(currentMax, 0));
    onCanceled = nullptr;
    auto selected = std::exchange(onSelected, nullptr);
    if (selected) selected();
    if (auto* storage = GUIManager::GetWindow<UINewStorage>()) storage->Close();
}

void UILoadGoods::OnStorageClosed() {
    itemTarget = nullptr;
    itemSelected = nullptr;
    auto canceled = std::exchange(onCanceled, nullptr);
    itemLimiter = nullptr;
    priceCalculator = nullptr;
    loadedCount = nullptr;
    if (canceled) canceled();
}
