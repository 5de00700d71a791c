#pragma once

#include <memory>
#include <vector>

#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/Expression.h"

class Sprite;

enum class EntityJobCategory : std::uint8_t { None, ItemCraft, ItemGrow, HeroRespawn };
template <>
inline constexpr auto enumMembers<EntityJobCategory> =
    Members<EntityJobCategory>({{"None", 0}, {"ItemCraft", 1}, {"ItemGrow", 2}, {"HeroRespawn", 3}});

// What an entity type can make and how much of it at a time.
class ComponentJobQueueSettings : public ComponentSettingsBase {
public:
    EntityJobCategory CraftType = EntityJobCategory::None;
    // In the order in which they are shown.
    std::vector<std::shared_ptr<ItemCraftData>> RecipeList;
    // In gems, of the i-th slot beyond the free ones.
    Expression SlotPrice{"i * 10"};
    bool UseBonusTime = false;
    int BonusTime = 0;
    SharedItem Bonus = Item::Make(-1, 1);
    const Sprite* CustomCollector = nullptr;
    // Places for waiting jobs beside the current one. With a maximum of 0 a new product replaces a waiting
    // one.
    std::uint8_t queueSlotsBasic = 0;
    std::uint8_t queueSlotsMax = 0;

    void Fields(FieldVisitor& fields) override;
    void AfterLoad() override;

    std::shared_ptr<ItemCraftData> GetRecipe(int itemId) const;
    std::shared_ptr<ItemCraftData> GetRecipe(const ItemData* item) const;
    bool GotRecipe(int itemId) const { return GetRecipe(itemId) != nullptr; }
    // By the first ingredient.
    std::shared_ptr<ItemCraftData> GetRecipeByComponent(int itemId) const;
    const Sprite* CollectorImage() const;
};
