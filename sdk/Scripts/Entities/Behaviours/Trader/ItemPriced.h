#pragma once

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/ISerializable.h"

// Goods that a hired trader has found, and what he wants for them.
class ItemPriced : public ISerializable<JsonObject> {
public:
    SharedItem Item;
    SharedItem Price;

    ItemPriced() = default;
    ItemPriced(SharedItem item, SharedItem price) : Item(std::move(item)), Price(std::move(price)) {}

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
};
