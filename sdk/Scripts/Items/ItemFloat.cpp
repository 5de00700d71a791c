/*
 * Does sums with fractional amounts of one row and turns the results into whole stacks, so that
 * rounding comes last.
 */
#include "sdk/Scripts/Items/ItemFloat.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/ItemData.h"

void ItemFloat::Fields(FieldVisitor& fields) {
    fields("item", Data)("count", Count);
}

ItemFloat ItemFloat::operator+(const ItemFloat& other) const {
    // Rows are compared by pointer, so two amounts without a row also match.
    if (Data == other.Data) return *this + other.Count;
    Log::Error("Can't add " + other.Floor()->SaveName() + " to " + Floor()->SaveName());
    return *this;
}

ItemFloat ItemFloat::operator-(const ItemFloat& other) const {
    if (Data == other.Data) return *this - other.Count;
    Log::Error("Can't remove " + other.Floor()->SaveName() + " from " + Floor()->SaveName());
    return *this;
}

SharedItem ItemFloat::Floor() const {
    return Item::Make(Data, RoundDown(Count));
}
SharedItem ItemFloat::Ceil() const {
    return Item::Make(Data, RoundUp(Count));
}
SharedItem ItemFloat::Round() const {
    return Item::Make(Data, RoundEven(Count));
}

ItemList ItemHelper::Convert(const std::vector<ItemFloat>& list, float multiplier) {
    ItemList stacks;
    // Multiplies first and rounds after: 0.5 times 3 is 1.5 and becomes 2, while rounding 0.5
    // first would give 0.
    for (const ItemFloat& item : list) stacks.push_back((item * multiplier).Round());
    return stacks;
}
