#include "sdk/Examples/Database/ItemData.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityConnections.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

void ItemData::Fields(FieldVisitor& fields) {
    DatabaseEntry::Fields(fields);
    fields("Category", Category)("BasicPrice", BasicPrice)("ExpOnUse", ExpOnUse)("Tags", tagNames);
    fields("QuestRequired", QuestRequired)("Weightless", Weightless)("Level", Level)("recipe", recipe);
}

DatabaseEntry* ItemData::Duplicate(int newID) const {
    auto* copy = static_cast<ItemData*>(DatabaseEntry::Duplicate(newID));
    copy->TagMask = TagMask;
    return copy;
}

bool ItemData::GotTag(std::string_view tag) const {
    return (TagMask & ItemDatabase::instance()->TagBit(tag)) != 0;
}

const std::shared_ptr<ItemCraftData>& ItemData::Recipe() const {
    if (!recipe) recipe = std::make_shared<ItemCraftData>();
    recipe->Product->SetData(this);
    return recipe;
}

std::shared_ptr<ItemCraftData> ItemData::GetRecipe(const EntityData* entity) const {
    if (auto* settings = entity->GetSettings<ComponentJobQueueSettings>()) {
        if (auto found = settings->GetRecipe(id)) return found;
    }
    return recipe;
}

std::shared_ptr<ItemCraftData> ItemData::GetRecipe(const EntityBase* entity) const {
    return GetRecipe(entity->EntityData());
}

std::shared_ptr<ItemCraftData> ItemData::GetRecipe(const iComponentData* data) const {
    return GetRecipe(data->Entity());
}

bool ItemData::CanBeProduced(const Player* player) const {
    if (QuestRequired && !player->Quests->IsPlayingOrComplete(QuestRequired)) return false;
    return !recipe || player->level() >= recipe->Level;
}

int ItemData::hardPrice() const {
    return RoundUp(ItemDatabase::instance()->SoftToHard() * float(BasicPrice));
}

bool ItemData::craftable() const {
    const ItemDatabase::CategorySettings* settings = ItemDatabase::instance()->GetSettings(Category);
    return settings && settings->craftProduct;
}

bool ItemData::craftUsable() const {
    const ItemDatabase::CategorySettings* settings = ItemDatabase::instance()->GetSettings(Category);
    return settings && settings->craftComponent;
}

const std::vector<Ref<iComponent>>* ItemData::ComponentList() const {
    return &EntityConnections::CategoryComponentList(Category);
}

std::string ItemData::GetCategoryKey() const {
    return std::string(NameOf(Category));
}
