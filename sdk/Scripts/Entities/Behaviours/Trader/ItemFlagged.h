#pragma once

#include "sdk/Scripts/Items/Item.h"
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
