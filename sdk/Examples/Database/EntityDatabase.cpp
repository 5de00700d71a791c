#include "sdk/Examples/Database/EntityDatabase.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/content/Content.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Scripts/Database/DBComponentManager.h"
#include "sdk/Scripts/Database/DataManager.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

Ref<EntityDatabase> EntityDatabase::instance() {
    return DataManager::entities();
}
const ClassInfo& EntityDatabase::RowClass() const {
    return ClassInfo::Of<EntityData>();
}

void EntityDatabase::CategorySettings::Fields(FieldVisitor& fields) {
    fields("category", category)("Icon", Icon)("CustomBehaviour", CustomBehaviour);
    fields("parentCategory", parentCategory)("Components", Components)("settings", settings);
}

void EntityDatabase::CategorySettings::CheckRequiredComponents(const ClassInfo* behaviour,
                                                               std::vector<Ref<iComponent>>& components) {
    for (const ClassInfo* info = behaviour; info; info = info->base) {
        auto needed = info->texts.find("components");
        if (needed == info->texts.end()) continue;
        for (const std::string& name : Text::Split(needed->second, ' ')) {
            const ClassInfo* component = Classes::Find(name);
            if (!component || !component->IsA(ClassInfo::Of<iComponent>())) {
                Log::Error(info->name + " is registered with the component \"" + name +
                           "\", which isn't registered itself");
                continue;
            }
            DBComponentManager* registry = Database::GetFirstInstance<EntityDatabase>()->Components();
            Extensions::AddOnce(components, registry->RequestComponent(*component));
        }
    }
}

void EntityDatabase::Fields(FieldVisitor& fields) {
    Database::Fields(fields);
    fields("DefaultBehaviour", DefaultBehaviour)("settings", settings)("categorySettings", categorySettings);
}

namespace {

// Of a category, or of all without one.
void SetDefaults(const std::vector<Ref<ComponentSettingsBase>>& settings,
                 const std::vector<Ref<iComponent>>& components, const std::string& categoryKey = "") {
    for (const Ref<ComponentSettingsBase>& authored : settings) {
        if (!authored) continue;
        auto taker = std::ranges::find_if(components, [&](const Ref<iComponent>& component) {
            return &component->SettingsClass() == &authored->GetClass();
        });
        if (taker == components.end()) {
            Content::Fault(*authored, "No component here takes " + authored->GetClass().name);
        } else if (categoryKey.empty()) {
            CopyFields(*(*taker)->GetDefaults(), *authored, {});
        } else {
            authored->Init(*taker, nullptr, categoryKey);
            CopyFields(*(*taker)->GetDefaults(categoryKey), *authored, {});
        }
    }
}

}  // namespace

void EntityDatabase::AfterLoad() {
    SetDefaults(settings, Components()->GetComponents());
    for (CategorySettings& category : categorySettings) {
        DropMissing(category.Components);
        // What isn't in the table's list would never be stepped.
        for (const Ref<iComponent>& component : category.Components) {
            if (!Components()->GetComponent(component->GetClass())) Components()->AddComponent(component);
        }
        CategorySettings::CheckRequiredComponents(category.CustomBehaviour.Type(), category.Components);
        SetDefaults(category.settings, category.Components, GetCategory(std::uint8_t(category.category)));
    }
    Database::AfterLoad();
}

const EntityData* EntityDatabase::Item(int id) const {
    return static_cast<const EntityData*>(FindEntry(id));
}

namespace {

template <class Condition>
EntityDatabase::Rows Where(const std::vector<const DatabaseEntry*>& entries, Condition condition) {
    EntityDatabase::Rows found;
    for (const DatabaseEntry* entry : entries) {
        auto* row = static_cast<const EntityData*>(entry);
        if (condition(row)) found.push_back(row);
    }
    return found;
}

bool Makes(const EntityData* row, int itemId) {
    auto* settings = row->GetSettings<ComponentJobQueueSettings>();
    std::shared_ptr<ItemCraftData> recipe = settings ? settings->GetRecipe(itemId) : nullptr;
    return recipe && recipe->Time >= 0;
}

}  // namespace

const EntityData* EntityDatabase::GetByName(std::string_view wanted) const {
    return static_cast<const EntityData*>(FindEntry(wanted));
}

EntityDatabase::Rows EntityDatabase::GetByCategory(EntityCategory category) const {
    return GetByCategory(std::span(&category, 1));
}

EntityDatabase::Rows EntityDatabase::GetByCategory(std::span<const EntityCategory> categories) const {
    return Where(entries, [categories](const EntityData* row) {
        return Extensions::Contains(categories, row->Category());
    });
}

EntityDatabase::Rows EntityDatabase::GetByBehaviour(const ClassInfo& behaviour) const {
    return Where(entries, [&behaviour](const EntityData* row) {
        const ClassInfo* own = row->GetBehaviour();
        return own && own->IsA(behaviour);
    });
}

const EntityDatabase::CategorySettings* EntityDatabase::GetSettings(EntityCategory category) const {
    for (const CategorySettings& settings : categorySettings) {
        if (settings.category == category) return &settings;
    }
    return nullptr;
}

std::string EntityDatabase::GetCategory(std::uint8_t index) const {
    std::string_view key = NameOf(EntityCategory(index));
    return key.empty() ? std::to_string(index) : std::string(key);
}

EntityDatabase::Rows EntityDatabase::GetProducers(int itemId) const {
    if (itemId < 0) return {};
    return Where(entries, [itemId](const EntityData* row) { return Makes(row, itemId); });
}

const EntityData* EntityDatabase::GetProducer(int itemId) const {
    Rows producers = GetProducers(itemId);
    return producers.empty() ? nullptr : producers.front();
}

EntityDatabase::ItemRows EntityDatabase::GetProduced(int entityId) const {
    ItemRows products;
    const EntityData* row = Item(entityId);
    auto* settings = row ? row->GetSettings<ComponentJobQueueSettings>() : nullptr;
    if (!settings) return products;
    for (const auto& recipe : settings->RecipeList) {
        const ItemData* product = recipe->Product->Data();
        // Some recipes make no item.
        if (product && recipe->Time >= 0) Extensions::AddOnce(products, product);
    }
    return products;
}

EntityDatabase::Rows EntityDatabase::GetUsers(int itemId) const {
    return Where(entries, [itemId](const EntityData* row) {
        auto* settings = row->GetSettings<ComponentJobQueueSettings>();
        return settings && settings->GotRecipe(itemId);
    });
}

bool EntityDatabase::IsRuin(const EntityBase* entity) {
    auto* unlockable = dynamic_cast<const IUnlockable*>(entity);
    return unlockable && !unlockable->IsRepaired();
}

EntityDatabase::NewsReport EntityDatabase::GetNews(int level) {
    using Result = EntityData::CanBuyResult;
    NewsReport report;
    for (const DatabaseEntry* entry : instance()->entries) {
        auto* row = static_cast<const EntityData*>(entry);
        Result result = Result::Success;
        const EntityBuildData* now = row->GetPackLast(result, level, 0, 0);
        if (!now || result != Result::Success) continue;
        const EntityBuildData* before = row->GetPackLast(result, level - 1, 0, 0);
        if (result != Result::Success || !before) {
            report.NewEntities.push_back(row);
        } else if (before != now) {
            report.IncreasedCapacity.push_back({row, now->maxSelfCount - before->maxSelfCount});
        }
        if (auto* settings = row->GetSettings<ComponentJobQueueSettings>()) {
            for (const auto& recipe : settings->RecipeList) {
                const ItemData* product = recipe->Product->Data();
                if (recipe->Level == level && product) report.NewReceipes.push_back(product);
            }
        }
    }
    for (const Ref<EntityBase>& entity : Player::Current()->Entities->GetEntities()) {
        auto* unlockable = dynamic_cast<IUnlockable*>(entity.Get());
        if (!unlockable || unlockable->GetUnlockLevel() != level) continue;
        Extensions::AddOnce(report.Unlocked, entity->EntityData());
    }
    return report;
}

EntityDatabase::NewsReport Extensions::GetLevelupNews(const Player* player) {
    return EntityDatabase::GetNews(player->level());
}
