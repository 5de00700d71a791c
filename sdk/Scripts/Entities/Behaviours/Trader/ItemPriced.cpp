/*
 * Saves a found lot as two nested item records, goods and price, which must both be set by then.
 */
#include "sdk/Scripts/Entities/Behaviours/Trader/ItemPriced.h"

#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

JsonObject ItemPriced::Serialize() {
    return {{"f", Item->Serialize()}, {"p", Price->Serialize()}};
}

void ItemPriced::Deserialize(const JsonObject& record) {
    // Plain Item is the member here, so the class needs the leading colons.
    Item = std::make_shared<::Item>(JSONHelper::Get<JsonObject>(record, "f"));
    Price = std::make_shared<::Item>(JSONHelper::Get<JsonObject>(record, "p"));
}
