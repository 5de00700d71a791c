/*
 * Gives the trader's goods their price factor and their saved form, and lists the fields of a hire
 * offer. An offer extends the record of its Item base, while a found lot nests two whole item
 * records.
 */
#include "sdk/Scripts/Entities/Behaviours/Trader/TraderItems.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"

void ItemFlagged::Init(const FloatPair& koef) {
    // Drawn here and saved under "k", so that a reload doesn't change the price.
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
    IsBought = JSONHelper::Get(record, "b", false);
    PriceKoef = JSONHelper::Get(record, "k", 1.0f);
}

JsonObject ItemPriced::Serialize() {
    return {{"f", Item->Serialize()}, {"p", Price->Serialize()}};
}

void ItemPriced::Deserialize(const JsonObject& record) {
    Item = std::make_shared<::Item>(JSONHelper::Get<JsonObject>(record, "f"));
    Price = std::make_shared<::Item>(JSONHelper::Get<JsonObject>(record, "p"));
}

void HirePrice::Fields(FieldVisitor& fields) {
    fields("Hours", Hours)("Price", Price);
}
