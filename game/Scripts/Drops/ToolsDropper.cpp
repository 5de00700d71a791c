#include "game/Scripts/Drops/ToolsDropper.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

namespace {

Ref<ToolsDropper> instance;

void UseTypesOf(DropSettings& table, EntityCategory category) {
    std::vector<std::string> names;
    for (const EntityData* row : EntityDatabase::instance()->GetByCategory(category)) names.push_back(row->name);
    table.Init(names);
}

}  // namespace

ToolsDropper* ToolsDropper::Instance() {
    if (!instance) instance = Scenes::FindComponent<ToolsDropper>(true);
    return instance;
}

void ToolsDropper::InitStatics() { instance = nullptr; }

void ToolsDropper::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("HouseDrops", HouseDrops)("GarbageDrops", GarbageDrops)("FarmDrops", FarmDrops)("FactoryDrops", FactoryDrops);
    fields("BuyableClickersDrops", BuyableClickersDrops)("ClickerDrops", ClickerDrops);
    fields("ClickerExperienceGain", ClickerExperienceGain);
}

void ToolsDropper::Awake() {
    UseTypesOf(HouseDrops, EntityCategory::House);
    UseTypesOf(GarbageDrops, EntityCategory::Garbage);
    UseTypesOf(FarmDrops, EntityCategory::Farm);
    UseTypesOf(FactoryDrops, EntityCategory::Factory);
    UseTypesOf(BuyableClickersDrops, EntityCategory::Clicker);
    ClickerDrops.Prepare();
    Pending("EntityProducer::OnCollect");
    Pending("EntityCollectable::OnCollect");
    Pending("ClickerManager::OnClicked");
}

void ToolsDropper::OnEnable() { instance = this; }

// ---- Dropping ----

bool ToolsDropper::Drop(Player* player, const DropSettings& table, const std::string& key, SceneObject* source,
                        bool forced, bool noStorageDialogue, DisplayType display) {
    if (!player->IsCurrent()) return true;
    ItemList drawn = table.GetItem(key);
    if (drawn.empty()) return true;
    ProcessMethod method = forced ? ProcessMethod::NoCheck : ProcessMethod::Reject;
    if (noStorageDialogue && !player->Items->CanAddItems(drawn, method)) return false;
    return player->Items->AddItems(drawn, source, StatisticTag::DROP, method, display);
}

bool ToolsDropper::Drop(EntityBase* entity, const DropSettings& table, bool forced, bool noStorageDialogue,
                        DisplayType display) {
    return Drop(entity->GetPlayer(), table, entity->name(), entity->ViewGameObject(), forced, noStorageDialogue, display);
}

bool ToolsDropper::OnProducerCollect(EntityBase* entity) {
    switch (entity->EntityData()->Category()) {
        case EntityCategory::House:
            return Drop(entity, HouseDrops, false, false, DisplayType::Normal);
        case EntityCategory::Clicker:
            return Drop(entity, BuyableClickersDrops, false, false, DisplayType::Normal);
        case EntityCategory::Factory:
            return Drop(entity, FactoryDrops, false, false, DisplayType::Popup);
        case EntityCategory::Farm:
            return Drop(entity, FarmDrops, false, false, DisplayType::Popup);
        default:
            return true;
    }
}

bool ToolsDropper::OnObstacleCollect(EntityBase* entity, bool forced) {
    return Drop(entity, GarbageDrops, forced, false, DisplayType::Normal);
}

// ---- Sources of an item ----

const ToolsDropper::ItemKeys& ToolsDropper::GetDropperInfo(int itemId) {
    static const ItemKeys none;
    ToolsDropper* dropper = Instance();
    if (!dropper) return none;
    auto [place, isNew] = dropper->item2Keys.try_emplace(itemId);
    ItemKeys& keys = place->second;
    if (!isNew) return keys;
    const ItemData* item = ItemDatabase::instance()->Item(itemId);
    for (const DropSettings* table :
         {&dropper->HouseDrops, &dropper->GarbageDrops, &dropper->FarmDrops, &dropper->FactoryDrops,
          &dropper->ClickerDrops, &dropper->BuyableClickersDrops}) {
        for (const DropSettings::KeyInfo& info : table->GetAllKeys(item)) {
            keys.Info.push_back(info);
            keys.Keys.push_back(info.Key);
            if (info.Entity) keys.Entities.push_back(info.Entity);
            keys.TotalChance = info.Chance;
        }
    }
    return keys;
}

const std::vector<std::string>& ToolsDropper::GetDropperKeys(const ItemData* item) {
    return GetDropperInfo(item ? item->id : -1).Keys;
}

const std::vector<const EntityData*>& ToolsDropper::GetDroppers(const ItemData* item) {
    return GetDropperInfo(item ? item->id : -1).Entities;
}
