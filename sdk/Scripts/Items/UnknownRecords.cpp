#include "sdk/Scripts/Items/UnknownRecords.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"

namespace {

constexpr std::size_t mostLetters = 80;

void AddTo(JsonObject& section, std::string_view list, const LooseValue& record) {
    auto records = JSONHelper::GetForced<JsonArray>(section, list);
    records.Add(record);
    section.Set(list, records);
}

}  // namespace

void UnknownRecords::Keep(std::string_view list, const LooseValue& record) {
    // A record begins with its ids.
    std::string text = JsonArray(std::vector{record}).ToJson().substr(0, mostLetters);
    Log::Error("The row of a record in \"" + std::string(list) + "\" was not found: " + text +
               ". Ids that saves know must stay");
    if (!lists) lists = JsonObject();
    AddTo(lists, list, record);
}

ItemList UnknownRecords::ReadItems(std::string_view list, const JsonArray& records) {
    ItemList known;
    for (const LooseValue& record : records) {
        auto item = std::make_shared<Item>(record.AsObject());
        if (item->Data()) {
            known.push_back(item);
        } else if (item->LacksRow()) {
            Keep(list, record);
        }
    }
    return known;
}

ItemList UnknownRecords::Items(std::string_view list) const {
    return _ISerializeableHelpers::Deserialize<SharedItem>(lists, list);
}

void UnknownRecords::WriteTo(JsonObject section) const {
    if (!section) return;
    for (auto [list, records] : lists) {
        for (const LooseValue& record : records.AsArray()) AddTo(section, list, record);
    }
}
