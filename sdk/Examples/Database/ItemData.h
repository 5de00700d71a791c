#pragma once

#include <memory>

#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Items/Enumerations.h"

class EntityBase;
class EntityData;
class iComponentData;
class ItemCraftData;
class Player;
class QuestData;

// A kind of countable thing: currency, tool, resource, product.
class ItemData : public DatabaseEntry {
public:
    ItemCategory Category = ItemCategory::None;
    // In coins; of the gem, how many coins one is worth.
    int BasicPrice = 0;
    float ExpOnUse = 0;
    // Bit i is the tag named ItemDatabase::Tags[i].
    int TagMask = 0;
    // As authored; the table turns them into the mask.
    std::vector<std::string> tagNames;
    const QuestData* QuestRequired = nullptr;
    bool Weightless = false;
    int Level = 0;

    void Fields(FieldVisitor& fields) override;
    DatabaseEntry* Duplicate(int newID) const override;

    bool GotTag(std::string_view tag) const;
    // The item's own recipe, made when it has none yet.
    const std::shared_ptr<ItemCraftData>& Recipe() const;
    const std::shared_ptr<ItemCraftData>& GetRecipe() const { return Recipe(); }
    // By which this type makes the item, or else the item's own as it is, which may be none.
    std::shared_ptr<ItemCraftData> GetRecipe(const EntityData* entity) const;
    std::shared_ptr<ItemCraftData> GetRecipe(const EntityBase* entity) const;
    std::shared_ptr<ItemCraftData> GetRecipe(const iComponentData* data) const;
    bool CanBeProduced(const Player* player) const;
    // In gems, rounded up.
    int hardPrice() const;
    bool craftable() const;
    bool craftUsable() const;

    const std::vector<Ref<iComponent>>* ComponentList() const override;
    std::string GetCategoryKey() const override;
    std::uint8_t GetCategoryID() const override { return std::uint8_t(Category); }
    void SetCategory(std::uint8_t category) override { Category = ItemCategory(category); }

private:
    mutable std::shared_ptr<ItemCraftData> recipe;
};
