/*
 * Draws an offer's own price factor and saves it, with the bought mark, on top of what Item saves,
 * so that both outlast a reload.
 */
#include "sdk/Scripts/Entities/Behaviours/Trader/ItemFlagged.h"

#include "engine/base/Random.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

void ItemFlagged::Init(const FloatPair& koef) {
    PriceKoef = Random::Range(koef.Left, koef.Right);
}

JsonObject ItemFlagged::Serialize() {
    JsonObject record = Item::Serialize();
    record.Set("b", IsBought);
    record.Set("k", PriceKoef);
    return record;
}

void ItemFlagged::Deserialize(const JsonObject& record) {
    Item::Deserialize(record);
    // A record without these keys loads as not bought, at the basic price.
    IsBought = JSONHelper::Get(record, "b", false);
    PriceKoef = JSONHelper::Get(record, "k", 1.0f);
}
