#include "game/Scripts/Drops/ToolsDropper.h"

#include "engine/base/Fields.h"
#include "engine/base/Static.h"
#include "engine/content/Content.h"
#include "engine/scene/Scene.h"
#include "game/Scripts/Producers.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/EntityGroup.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

Static<Ref<ToolsDropper>> instance;

void UseTypes(DropSettings& table, const EntityDatabase::Rows& types) {
    std::vector<std::string> names;
    for (const EntityData* row : types) names.push_back(row->name);
    table.Init(names);
}

std::string KeyOf(int group, const std::string& postfix) {
    return std::to_string(group) + (postfix.empty() ? "" : "_" + postfix);
}

std::vector<std::string> ClickerKeys() {
    std::vector<std::string> keys;
    for (const EntityGroup* group : Content::All<EntityGroup>()) keys.push_back(KeyOf(group->Index(), ""));
    for (const PrefabGroup* group : Content::All<PrefabGroup>()) {
        Extensions::AddOnce(keys, KeyOf(group->Index(), ""));
        for (const ClickerObjectInfo& kind : group->Clickers) {
            Extensions::AddOnce(keys, KeyOf(group->Index(), kind.Postfix));
        }
    }
    return keys;
}

}  // namespace

Ref<ToolsDropper> ToolsDropper::Instance() {
    if (!instance) instance = Scenes::FindComponent<ToolsDropper>(true);
    return instance;
}

void ToolsDropper::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("HouseDrops", HouseDrops)("GarbageDrops", GarbageDrops)("FarmDrops", FarmDrops)("FactoryDrops",
                                                                                           FactoryDrops);
    fields("BuyableClickersDrops", BuyableClickersDrops)("ClickerDrops", ClickerDrops);
    fields("ClickerExperienceGain", ClickerExperienceGain);
}

void ToolsDropper::OnWake() {
    const EntityDatabase& types = *EntityDatabase::instance();
    UseTypes(HouseDrops, types.GetByCategory(EntityCategory::House));
    // Dead plants are removed like other obstacles.
    UseTypes(GarbageDrops, types.GetByBehaviour<EntityCollectable>());
    UseTypes(FarmDrops, types.GetByCategory(EntityCategory::Farm));
    UseTypes(FactoryDrops, types.GetByCategory(EntityCategory::Factory));
    UseTypes(BuyableClickersDrops, types.GetByCategory(EntityCategory::Clicker));
    ClickerDrops.Init(ClickerKeys());
    EntityProducer::OnCollect.Add(this, [this](EntityProducer* producer) { OnProducerCollect(producer); });
    EntityCollectable::OnCollect.Add(this, [this](EntityCollectable* obstacle, bool forced) {
        return OnObstacleCollect(obstacle, forced);
    });
    ClickerManager::OnClicked.Add(
        this, [this](ClickerGroup* group, const ClickerManager::Clicked& clicked, SceneObject* view) {
            return OnClickerTapped(group->Index(), clicked.Kind ? clicked.Kind->Postfix : "", view);
        });
}

void ToolsDropper::OnEnabled() {
    instance = this;
}

// ---- Dropping ----

bool ToolsDropper::Drop(Player* player, const DropSettings& table, const std::string& key,
                        SceneObject* source, bool forced, bool noStorageDialogue, DisplayType display) {
    if (!player->IsCurrent()) return true;
    ItemList drawn = table.GetItem(key);
    if (drawn.empty()) return true;
    ProcessMethod method = forced ? ProcessMethod::NoCheck : ProcessMethod::Reject;
    if (noStorageDialogue && !player->Items->CanAddItems(drawn, method)) return false;
    return player->Items->AddItems(drawn, source, StatisticTag::DROP, method, display);
}

bool ToolsDropper::Drop(EntityBase* entity, const DropSettings& table, bool forced, bool noStorageDialogue,
                        DisplayType display) {
    return Drop(entity->GetPlayer(), table, entity->name(), entity->ViewGameObject(), forced,
                noStorageDialogue, display);
}

DropSettings* ToolsDropper::TableOf(EntityCategory category) {
    switch (category) {
        case EntityCategory::House:
            return &HouseDrops;
        case EntityCategory::Clicker:
            return &BuyableClickersDrops;
        case EntityCategory::Factory:
            return &FactoryDrops;
        case EntityCategory::Farm:
            return &FarmDrops;
        default:
            return nullptr;
    }
}

bool ToolsDropper::OnProducerCollect(EntityBase* entity) {
    EntityCategory category = entity->EntityData()->Category();
    const DropSettings* table = TableOf(category);
    if (!table) return true;
    bool isWorkplace = category == EntityCategory::Factory || category == EntityCategory::Farm;
    return Drop(entity, *table, false, false, isWorkplace ? DisplayType::Popup : DisplayType::Normal);
}

bool ToolsDropper::OnObstacleCollect(EntityBase* entity, bool forced) {
    return Drop(entity, GarbageDrops, forced, false, DisplayType::Normal);
}

bool ToolsDropper::OnClickerTapped(std::optional<int> groupIndex, const std::string& postfix,
                                   SceneObject* view) {
    Player* player = Player::Current();
    if (groupIndex) {
        Drop(player, ClickerDrops, KeyOf(*groupIndex, postfix), view, false, false, DisplayType::Normal);
    }
    player->Items->AddItem(ItemDatabase::instance()->expId(), ClickerExperienceGain, view,
                           StatisticTag::DESTROY, ProcessMethod::NoCheck, DisplayType::Normal);
    // A tap counts also when its drop doesn't fit.
    return true;
}

// ---- Tables ----

void ToolsDropper::ForceAddDrop(EntityCategory category, const std::string& entityName,
                                const SharedItem& drop) {
    if (category != EntityCategory::Farm && category != EntityCategory::Factory) return;
    DropSettings& table = *TableOf(category);
    DropSetting* entry = table.Find(entityName);
    if (!entry) {
        entry = &table.DropChance.emplace_back();
        entry->Key = entityName;
    }
    entry->UseDefaults = false;
    entry->CustomChance = true;
    entry->Items = {{drop, 1}};
}

ItemList ToolsDropper::GetEntityDrop(const EntityData* type) {
    ToolsDropper* dropper = Instance();
    const DropSettings* table = dropper && type ? dropper->TableOf(type->Category()) : nullptr;
    return table ? table->GetAllItem(type->name) : ItemList();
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
         {&dropper->HouseDrops, &dropper->GarbageDrops, &dropper->FactoryDrops, &dropper->FarmDrops,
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

std::vector<int> ToolsDropper::GetAllItems() const {
    std::vector<int> ids;
    const ItemDatabase& items = *ItemDatabase::instance();
    for (int id = 0; id <= items.maxID(); ++id) {
        const ItemData* item = items.Item(id);
        if (item && GetDropperInfo(id).TotalChance > 0 && !Extensions::GetProducers(item).empty())
            ids.push_back(id);
    }
    return ids;
}

std::vector<int> ToolsDropper::GetAllDropItems() {
    ToolsDropper* dropper = Instance();
    return dropper ? dropper->GetAllItems() : std::vector<int>();
}
