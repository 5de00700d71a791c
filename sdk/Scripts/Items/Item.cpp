/*
 * Implements a stack: a count together with an id, from which the row of the item table is found
 * when it is first needed. The getters go through Data and fall back to a neutral value without a
 * row. Comparing and saving use SavedId instead, so a stack whose row is missing keeps its kind.
 */
#include "sdk/Scripts/Items/Item.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Items/Storage.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

Item::Item(const ItemData* data, int count) : Count(count), dataId(data ? data->id : -1), data(data) {}

SharedItem Item::Clone() const {
    return SharedItem(new Item(*this));
}

const ItemData* Item::Data() const {
    // The row found is remembered, which is why data is mutable, and isn't looked up again while
    // the pointer is set. A failed search leaves it null.
    if (!data && dataId >= 0 && ItemDatabase::instance()) data = ItemDatabase::instance()->Item(dataId);
    return data;
}

void Item::SetData(const ItemData* row) {
    data = row;
    dataId = row ? row->id : -1;
}

int Item::id() const {
    return Data() ? Data()->id : -1;
}
std::string Item::name() const {
    return Data() ? Data()->name : "NULL";
}
ItemCategory Item::Category() const {
    return Data() ? Data()->Category : ItemCategory::None;
}
bool Item::IsWeightless() const {
    return Data() && Data()->Weightless;
}
std::int64_t Item::Worth() const {
    return Data() ? std::int64_t(Data()->BasicPrice) * Count : 0;
}
int Item::maxCapacity() const {
    return Player::Current()->Items->GetStorage(id())->MaxCapacity();
}
std::string Item::SaveName() const {
    return std::to_string(id());
}
int Item::CoinID() {
    return ItemDatabase::instance() ? ItemDatabase::instance()->basicCurrencyId() : -1;
}
int Item::GemId() {
    return ItemDatabase::instance() ? ItemDatabase::instance()->bankCurrencyId() : -1;
}

bool Item::Equal(const Item* first, const Item* second) {
    // Two nulls are equal, a null and a stack aren't. The next line compares saved ids, since id()
    // is -1 for both when the rows of 7 and 9 are missing.
    if (!first || !second) return first == second;
    return first->SavedId() == second->SavedId();
}

bool Item::IsIdentical(const Item& first, const Item& second) {
    return first.id() == second.id() && first.Count == second.Count;
}

Item& Item::operator+=(const Item& other) {
    if (*this == other) {
        Count += other.Count;
    } else {
        Log::Error("Can't add " + other.SaveName() + " to " + SaveName());
    }
    return *this;
}

Item& Item::operator-=(const Item& other) {
    if (*this == other) {
        Count -= other.Count;
    } else {
        Log::Error("Can't remove " + other.SaveName() + " from " + SaveName());
    }
    return *this;
}

Item& Item::operator+=(int value) {
    Count += value;
    return *this;
}

Item& Item::operator-=(int value) {
    Count -= value;
    return *this;
}

int Item::BoostValue(int value, float boost) {
    if (!(boost > 0)) return value;
    // The bonus is cut to a whole number before it is added: 10 with a boost of 0.25 gives 2.5, so
    // 2, and 12 in all. The sum is made in double, where it can't overflow as an int would.
    return Truncate(double(value) + Truncate(float(value) * boost));
}

SharedItem Item::BoostItem(const SharedItem& item, float boost, bool clone) {
    // Without clone the caller's own stack is changed, and with it each list that holds it.
    SharedItem boosted = clone ? item->Clone() : item;
    if (boost > 0) boosted->Count = BoostValue(boosted->Count, boost);
    return boosted;
}

ItemList Item::BoostItems(const ItemList& items, float boost, bool clone) {
    ItemList boosted;
    boosted.reserve(items.size());
    for (const SharedItem& item : items) boosted.push_back(BoostItem(item, boost, clone));
    return boosted;
}

JsonObject Item::Serialize() {
    return {{"n", SavedId()}, {"c", Count}};
}

void Item::Deserialize(const JsonObject& saved) {
    // Forgets the old row, or Data would go on returning it for the new id.
    data = nullptr;
    dataId = JSONHelper::Get(saved, "n", -1);
    Count = JSONHelper::Get(saved, "c", 0);
}

std::string Item::SerializeToJsonString(const ItemList& items) {
    JsonObject counts;
    for (const SharedItem& item : items) {
        if (!counts.ContainsKey(item->SaveName())) counts.Set(item->SaveName(), item->Count);
    }
    // With nothing to write the result is an empty string, not an empty JSON object.
    return counts.Count() > 0 ? counts.ToJson() : "";
}

// Authored as the row's name and the count.
void Item::Fields(FieldVisitor& fields) {
    fields("item", data)("count", Count);
}
