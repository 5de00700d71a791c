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
    for (const std::shared_ptr<ItemCraftData>& recipe : RecipeList) {
        auto isBare = [&recipe] { return recipe->Time == 0 && recipe->Components.empty(); };
        // One that says only what is made is the item's own.
        if (isBare() && recipe->Level == 1) recipe->SetUseDefault(true);
        recipe->Refresh();
        if (CraftType == EntityJobCategory::HeroRespawn) continue;
        const ItemData* product = recipe->Product->Data();
        if (!product) {
            Content::Fault(*this, "A recipe has no item that it makes");
        } else if (isBare()) {
            Content::Fault(*this, "\"" + product->name + "\" would be made of nothing, at once. Give it a " +
                                      "recipe here or in its own row");
        }
    }
    // Whoever looks for a recipe asks for its product's row.
    if (CraftType != EntityJobCategory::HeroRespawn) {
        std::erase_if(RecipeList, [](const auto& recipe) { return !recipe->Product->Data(); });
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
