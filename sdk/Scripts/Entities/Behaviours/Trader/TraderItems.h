#pragma once

#include "sdk/Scripts/Items/ItemFloat.h"
#include "sdk/Scripts/Tools/Pair.h"

// Goods that the trader offers, at a price of their own.
class ItemFlagged : public Item {
public:
    bool IsBought = false;
    // Times the basic price.
    float PriceKoef = 1;

    ItemFlagged() = default;
    ItemFlagged(int id, int count) : Item(id, count) {}

    // Draws the price.
    void Init(const FloatPair& koef);
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;
};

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

// For how long the trader can be hired, and for how much.
struct HirePrice {
    int Hours = 24;
    ItemLight Price;

    void Fields(FieldVisitor& fields);
};
