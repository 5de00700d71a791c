#include "sdk/Scripts/Entities/EntitiesController.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Database/DBComponentManager.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityID.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void EntityDefaultRecord::Fields(FieldVisitor& fields) {
    fields("ID", ID)("Entity", Entity)("Position", Position)("IsFlipped", IsFlipped);
    fields("OnlyFromVersion", OnlyFromVersion)("HierarchyParent", HierarchyParent)("SerializedInfo",
                                                                                   SerializedInfo);
    fields("Owns", Owns)("Parent", Parent);
}

std::string EntityDefaultRecord::FindFault() const {
    // Its number would be given to a new building, and one of the two would be gone after a restart.
    if (!EntityID::GetDefault(ID))
        return std::to_string(ID) + " can't be a default entity's number: take an odd one";
    return {};
}

void EntitiesController::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
    fields("defaults", defaults);
}

// ---- Life ----

void EntitiesController::OnWake() {
    components = EntityDatabase::instance()->Components()->GetComponents();
    for (const Ref<iComponent>& component : components) component->Init();
}

void EntitiesController::OnEnabled() {
    EntityBase::OnEntityDestroy.Remove(this, &EntitiesController::UpdateHiddens);
    EntityBase::OnEntityDestroy.Add(this, &EntitiesController::UpdateHiddens);
}

void EntitiesController::OnDisabled() {
    EntityBase::OnEntityDestroy.Remove(this, &EntitiesController::UpdateHiddens);
}

void EntitiesController::Update() {
    // Until the town is read, the one of before stands still: what it finished now would be finished again.
    if (Player && Player->LoadingPhase < ::Player::LoadPhase::Deserialize) return;
    for (const Ref<iComponent>& component : components) component->Update(this);
}

void EntitiesController::ForceUpdate() {
    for (const Ref<iComponent>& component : components) component->ForceUpdate(this);
}

void EntitiesController::OnDeactivated() {
    StopLoading();
    std::vector<Ref<EntityBase>> hidden = entities;
    for (const Ref<EntityBase>& entity : hidden) {
        if (entity) entity->ViewObjectDestroy();
    }
}

// ---- Numbers ----

std::uint16_t EntitiesController::GetNextID(bool isDefault) {
    return numbers.Next(isDefault, [this](std::uint16_t identity) { return GetEntityByID(identity).Get(); });
}

void EntitiesController::AddEntity(EntityBase* entity) {
    if (entity->ID() == 0) entity->SetID(GetNextID(entity->IsDefault()));
    entities.emplace_back(entity);
    entitiesById[entity->ID()] = entity;
}

void EntitiesController::IdentityChanged(EntityBase* entity, std::uint16_t before) {
    auto found = entitiesById.find(before);
    if (found == entitiesById.end() || found->second != entity) return;
    entitiesById.erase(found);
    entitiesById[entity->ID()] = entity;
}

void EntitiesController::RemoveEntity(EntityBase* entity, bool isClearing) {
    if (!isClearing && entity->IsDefault()) {
        removed.push_back(entity->ID());
    } else if (!isClearing) {
        numbers.GiveBack(entity->IDLocal());
    }
    std::erase(entities, entity);
    entitiesById.erase(entity->ID());
}

void EntitiesController::RecalculateMaxID() {
    int highest = 0;
    for (const Ref<EntityBase>& entity : entities) highest = std::max<int>(highest, entity->IDLocal());
    numbers.SetHighest(highest);
}

// ---- Buildings that go ----

void EntitiesController::TakeDown(EntityBase* entity, bool isClearing) {
    auto queue = entity->GetData<ComponentJobQueueData>();
    ItemList owed = queue ? queue->Owed() : ItemList();
    // Not a reference, which would be none by the time the goods fly from there.
    SceneObject* view = entity->ViewGameObject();
    entity->Destroy(isClearing, true);
    Player->Items->AddItems(owed, view, StatisticTag::RECIPE, ProcessMethod::NoCheck);
}

bool EntitiesController::AddEntityInStorage(EntityBase* entity, bool) {
    entitiesInStorage.push_back(entity->EntityData());
    // The fence has been paid for, and fits around any house.
    Ref<HouseFenceBuilder> fences = HouseFenceBuilder::Instance();
    if (int fence = fences ? fences->TakeDown(entity->ID()) : -1; fence >= 0) {
        AddRowInStorage(fence);
        SoaringText::Say(Language::Get("fence_stored"));
    }
    TakeDown(entity, false);
    return true;
}

void EntitiesController::AddRowInStorage(int rowId) {
    if (const EntityData* row = EntityDatabase::instance()->Item(rowId)) {
        entitiesInStorage.push_back(row);
    } else if (rowId >= 0) {
        unknown.Keep("stlist", rowId);
    }
}

void EntitiesController::RemoveEntityFromStorage(const EntityBase* entity) {
    RemoveEntityFromStorage(entity->EntityData());
}

bool EntitiesController::RemoveEntityFromStorage(const EntityData* row) {
    auto found = std::find(entitiesInStorage.begin(), entitiesInStorage.end(), row);
    if (found == entitiesInStorage.end()) return false;
    entitiesInStorage.erase(found);
    return true;
}

EntitiesController::RowList EntitiesController::GetEntitiesInStorage(const RowPredicate& predicate) const {
    RowList found;
    std::copy_if(entitiesInStorage.begin(), entitiesInStorage.end(), std::back_inserter(found), predicate);
    return found;
}

EntitiesController::RowList EntitiesController::GetEntitiesInStorage(EntityCategory category) const {
    return GetEntitiesInStorage([category](const EntityData* row) { return row->Category() == category; });
}

EntitiesController::RowList EntitiesController::GetEntitiesInStorage(int rowId) const {
    return GetEntitiesInStorage([rowId](const EntityData* row) { return row->id == rowId; });
}

void EntitiesController::SaleEntity(EntityBase* entity, const SharedItem& price, bool isClearing) {
    SceneObject* view = entity->ViewGameObject();
    TakeDown(entity, isClearing);
    Player->Items->AddItem(price, view, StatisticTag::SALE, ProcessMethod::NoCheck);
}

// ---- Lookups ----

EntitiesController::EntityList EntitiesController::GetEntities(const EntityPredicate& predicate) const {
    return GetEntities<EntityBase>(predicate);
}

EntitiesController::EntityList EntitiesController::GetEntities(int rowId) const {
    return GetEntities([rowId](EntityBase* entity) { return entity->EntityData()->id == rowId; });
}

EntitiesController::EntityPredicate EntitiesController::OfCategory(EntityCategory category) {
    return [category](EntityBase* entity) { return entity->EntityData()->Category() == category; };
}

EntitiesController::EntityList EntitiesController::GetEntities(EntityCategory category) const {
    return GetEntities(OfCategory(category));
}

EntitiesController::EntityList EntitiesController::GetEntities(const EntityData* row) const {
    return GetEntities<EntityBase>(row);
}

EntitiesController::EntityList EntitiesController::GetEntities(EntityCategory category, int tagMask) const {
    return GetEntities([=](EntityBase* entity) {
        if (entity->EntityData()->Category() != category) return false;
        auto settings = entity->GetSettings<ComponentJobQueueSettings>();
        if (!settings) return false;
        return std::any_of(
            settings->RecipeList.begin(), settings->RecipeList.end(), [tagMask](const auto& recipe) {
                const ItemData* product = recipe->Product->Data();
                if (!product) return false;
                return tagMask == 0 ? product->TagMask == 0 : (product->TagMask & tagMask) != 0;
            });
    });
}

Ref<EntityBase> EntitiesController::GetEntity(const EntityPredicate& predicate) const {
    return GetEntity<EntityBase>(predicate);
}

Ref<EntityBase> EntitiesController::GetEntity(std::string_view name) const {
    return GetEntity([name](EntityBase* entity) { return entity->EntityData()->name == name; });
}

Ref<EntityBase> EntitiesController::GetEntity(const EntityData* row) const {
    return GetEntity([row](EntityBase* entity) { return entity->EntityData() == row; });
}

Ref<EntityBase> EntitiesController::GetEntity(EntityCategory category) const {
    return GetEntity(OfCategory(category));
}

Ref<EntityBase> EntitiesController::GetEntityByID(std::uint16_t id) const {
    auto found = entitiesById.find(id);
    return found == entitiesById.end() ? nullptr : found->second.Get();
}

int EntitiesController::CountEntities(const EntityPredicate& predicate) const {
    int count = 0;
    for (std::size_t i = entities.size(); i-- > 0;) count += predicate(entities[i]);
    return count;
}

int EntitiesController::GetEntityNo(const EntityBase* entity) const {
    return CountEntities([entity](EntityBase* other) {
        return other->EntityData()->id == entity->EntityData()->id && other->ID() <= entity->ID();
    });
}

// ---- What the town can make ----

namespace {

constexpr int notCounted = -2;

}  // namespace

EntitiesController::ProduceableResult EntitiesController::IsProduceable(const ItemData* item) {
    if (!item) return ProduceableResult::Unknown;
    if (itemProducers.empty()) {
        EntityBase::OnEntityCreate.Add(this, &EntitiesController::EntityCreated);
        EntityBase::OnEntityDestroy.Add(this, &EntitiesController::EntityDestroyed);
        itemProducers.assign(std::size_t(ItemDatabase::instance()->maxID()) + 1, notCounted);
    }
    int& counter = itemProducers[std::size_t(item->id)];
    if (counter == notCounted) {
        EntityDatabase::Rows producers = EntityDatabase::instance()->GetProducers(item->id);
        counter = producers.empty() ? -1 : 0;
        for (const Ref<EntityBase>& entity : entities) {
            bool makesIt = Extensions::Contains(producers, entity->EntityDataActual());
            if (makesIt && !EntityDatabase::IsRuin(entity)) ++counter;
            if (makesIt) WatchRepair(entity);
        }
    }
    if (counter < 0) return ProduceableResult::Unknown;
    return counter > 0 ? ProduceableResult::Available : ProduceableResult::Unavailable;
}

void EntitiesController::CountProducer(EntityBase* entity, int change) {
    if (EntityDatabase::IsRuin(entity)) return;
    for (const ItemData* product : EntityDatabase::instance()->GetProduced(entity->EntityDataActual()->id)) {
        int& counter = itemProducers[std::size_t(product->id)];
        if (counter != notCounted) counter += change;
    }
}

// A building that isn't repaired yet counts from the moment when it is.
void EntitiesController::WatchRepair(EntityBase* entity) {
    auto* unlockable = dynamic_cast<EntityDatabase::IUnlockable*>(entity);
    if (!unlockable || unlockable->IsRepaired()) return;
    unlockable->OnRepaired.RemoveAll(this);
    unlockable->OnRepaired.Add(this, [this, entity](EntityDatabase::IUnlockable* repaired) {
        repaired->OnRepaired.RemoveAll(this);
        CountProducer(entity, 1);
    });
}

void EntitiesController::EntityCreated(EntityBase* entity) {
    if (entity->Controller != this) return;
    WatchRepair(entity);
    CountProducer(entity, 1);
}

void EntitiesController::EntityDestroyed(EntityBase* entity, bool) {
    if (entity->Controller != this) return;
    if (auto* unlockable = dynamic_cast<EntityDatabase::IUnlockable*>(entity)) {
        unlockable->OnRepaired.RemoveAll(this);
    }
    CountProducer(entity, -1);
}

// ---- Foundations ----

void EntitiesController::ShowFoundations(EntityBase* current) {
    for (const Ref<EntityBase>& entity : entities) {
        if (entity == current || !entity->ViewObject ||
            entity->EntityData()->Category() == EntityCategory::Farm)
            continue;
        entity->ViewObject->ShowFoundation();
    }
    FoundationsOn = true;
}

void EntitiesController::HideFoundations() {
    for (const Ref<EntityBase>& entity : entities) {
        if (entity->ViewObject) entity->ViewObject->HideFoundation();
    }
}
