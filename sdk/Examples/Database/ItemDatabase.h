#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Database/Database.h"

// The table of items, with the three that the game itself knows: coins, gems and experience.
class ItemDatabase : public Database {
public:
    struct CategorySettings {
        ItemCategory category = ItemCategory::None;
        bool craftProduct = false;
        bool craftComponent = false;
        // Stands in where a change asks for the normal display.
        DisplayType DropEffect = DisplayType::Normal;
        std::vector<Ref<iComponent>> Components;

        void Fields(FieldVisitor& fields);
    };
    using Rows = std::vector<const ItemData*>;

    std::vector<std::string> Tags{""};
    std::vector<CategorySettings> categorySettings;
    const ItemData* basicCurrency = nullptr;
    const ItemData* bankCurrency = nullptr;
    const ItemData* exp = nullptr;

    static Ref<ItemDatabase> instance();

    void Fields(FieldVisitor& fields) override;
    void AfterLoad() override;

    // -1 when the row isn't set.
    int basicCurrencyId() const;
    int bankCurrencyId() const;
    int expId() const;
    // Gems for a coin and coins for a gem; 0 without a usable gem row.
    float SoftToHard() const;
    int HardToSoft() const;

    const ItemData* Item(int id) const;
    const ItemData* Item(std::string_view name) const { return GetByName(name); }
    const ItemData* GetByName(std::string_view name) const;
    const ItemData* GetItemDataByName(std::string_view name) const { return GetByName(name); }
    int GetIDByName(std::string_view name) const;
    Rows getByCategory(ItemCategory category) const;
    Rows getByCategory(std::span<const ItemCategory> categories) const;
    // The tag's bit in masks; 0 for an unknown tag.
    int TagBit(std::string_view tag) const;
    // Rows that carry every tag of the mask. The answer is shared and stays valid.
    const Rows& GetByTag(int mask) const;
    const Rows& GetByTag(std::string_view tag) const;
    const CategorySettings* GetSettings(ItemCategory category) const;

    std::string GetCategory(std::uint8_t index) const override;

protected:
    const ClassInfo& RowClass() const override;

private:
    int MaskOf(const ItemData& row) const;

    const Rows nullResult;
    mutable std::map<int, Rows> tag2Items;
};
