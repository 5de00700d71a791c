#include "sdk/Scripts/GUI/UIDialogItems.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/BuyItemPrefab.h"
#include "sdk/Scripts/GUI/GUIList.h"

void UIDialogItems::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Message", Message)("Items", Items);
}

void UIDialogItems::Clear(const std::string& message, bool hasItems) {
    Message->GetObject()->SetActive(!message.empty());
    Message->text = message;
    Items->Clear();
    Items->GetObject()->SetActive(hasItems);
}

void UIDialogItems::Init(const std::string& message, const ItemList& items) {
    Clear(message, !items.empty());
    for (const SharedItem& item : items) {
        Items->GetItem<ItemPrefab>()->Init(item->id(), std::to_string(item->Count));
    }
}

void UIDialogItems::InitBuy(const std::string& message, const ItemList& items,
                            const std::function<void()>& onBought) {
    Clear(message, !items.empty());
    for (const SharedItem& item : items) {
        auto cell = Items->GetItem<BuyItemPrefab>();
        auto refresh = [cell, item, onBought] {
            if (onBought) return onBought();
            if (cell) cell->Init(item, {}, StatisticTag::RECIPE, nullptr);
        };
        cell->Init(item, refresh, StatisticTag::RECIPE, nullptr);
    }
}
