#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Items/Item.h"

// What one source can drop: a weighted list of its own, or the list that its table shares.
class DropSetting {
public:
    // How the shared list and a source's own list work together.
    enum class DropMode { Override, Merge, DropBoth };

    struct ItemDropSetting {
        // What drops, and how much of it.
        SharedItem Item;
        std::uint8_t Chance = 1;
        void Fields(FieldVisitor& fields);
    };

    // The source's name.
    std::string Key;
    // In percent, that a collect drops anything.
    std::uint8_t Chance = 100;
    // Otherwise the chance is the table's.
    bool CustomChance = false;
    // Without a list of its own.
    bool UseDefaults = true;
    std::vector<ItemDropSetting> Items;
    // Only that of the table's default entry counts.
    DropMode Mode = DropMode::Override;

    void Fields(FieldVisitor& fields);
    int ChanceSum() const;
    // None when nothing has a weight.
    SharedItem GetRandomItem() const;
    ItemList GetAllItems() const;
    bool Contains(const ItemData* item) const;
    // How much of the weights is this item's, from 0 to 1.
    float Share(const ItemData* item) const;

private:
    int Weight(const ItemData* item) const;
};
template <>
inline constexpr auto enumMembers<DropSetting::DropMode> =
    Members<DropSetting::DropMode>({{"Override", 0}, {"Merge", 1}, {"DropBoth", 2}});
