#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void ComponentJobQueueSettings::Fields(FieldVisitor& fields) {
    ComponentSettingsBase::Fields(fields);
    fields("CraftType", CraftType)("RecipeList", RecipeList)("SlotPrice", SlotPrice);
    fields("UseBonusTime", UseBonusTime)("BonusTime", BonusTime)("Bonus", Bonus)("CustomCollector",
                                                                                 CustomCollector);
    fields("queueSlotsBasic", queueSlotsBasic)("queueSlotsMax", queueSlotsMax);
}

void ComponentJobQueueSettings::AfterLoad() {
    ComponentSettingsBase::AfterLoad();
    bool makesItems = CraftType == EntityJobCategory::ItemCraft || CraftType == EntityJobCategory::ItemGrow;
    for (const std::shared_ptr<ItemCraftData>& recipe : RecipeList) {
        recipe->Refresh();
        if (!makesItems) continue;
        const ItemData* product = recipe->Product->Data();
        if (!product) {
            Content::Fault(*this, "A recipe has no item that it makes");
        } else if (recipe->UseDefault() && recipe->Time == 0 && recipe->Components.empty()) {
            // It would be made of nothing, at once.
            Content::Fault(*this, "\"" + product->name + "\" has no recipe of its own to use here");
        }
    }
}

std::shared_ptr<ItemCraftData> ComponentJobQueueSettings::GetRecipe(int itemId) const {
    for (const std::shared_ptr<ItemCraftData>& recipe : RecipeList) {
        if (recipe->Product->id() == itemId) return recipe;
    }
    return nullptr;
}

std::shared_ptr<ItemCraftData> ComponentJobQueueSettings::GetRecipe(const ItemData* item) const {
    return item ? GetRecipe(item->id) : nullptr;
}

std::shared_ptr<ItemCraftData> ComponentJobQueueSettings::GetRecipeByComponent(int itemId) const {
    for (const std::shared_ptr<ItemCraftData>& recipe : RecipeList) {
        if (!recipe->Components.empty() && recipe->Components.front()->id() == itemId) return recipe;
    }
    return nullptr;
}

const Sprite* ComponentJobQueueSettings::CollectorImage() const {
    return CustomCollector ? CustomCollector : Extensions::GetSprite(Icons::basket_start);
}
