#pragma once

#include "sdk/Scripts/Items/Item.h"

// A fractional amount, for sums that are multiplied before they are rounded.
struct ItemFloat {
    const ItemData* Data = nullptr;
    float Count = 0;

    ItemFloat() = default;
    ItemFloat(const ItemData* data, float count) : Data(data), Count(count) {}
    explicit ItemFloat(const Item& item) : Data(item.Data()), Count(float(item.Count)) {}

    void Fields(FieldVisitor& fields);

    int id() const { return Floor()->id(); }

    // Both are of one row; counts don't matter.
    bool operator==(const ItemFloat& other) const { return Data == other.Data; }
    // One of another row changes nothing and is logged.
    ItemFloat operator+(const ItemFloat& other) const;
    ItemFloat operator-(const ItemFloat& other) const;
    ItemFloat operator+(float value) const { return {Data, Count + value}; }
    ItemFloat operator-(float value) const { return {Data, Count - value}; }
    ItemFloat operator*(float value) const { return {Data, Count * value}; }
    ItemFloat operator/(float value) const { return {Data, Count / value}; }

    SharedItem Floor() const;
    SharedItem Ceil() const;
    // An exact half goes to the even neighbour.
    SharedItem Round() const;
};

namespace ItemHelper {

ItemList Convert(const std::vector<ItemFloat>& list, float multiplier = 1);

}  // namespace ItemHelper
