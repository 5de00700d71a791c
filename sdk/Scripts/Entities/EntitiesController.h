#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityNumbers.h"
#include "sdk/Scripts/Items/UnknownRecords.h"
#include "sdk/Scripts/Tools/GameVersion.h"
#include "sdk/Scripts/User/PlayerStored.h"

class ItemData;

// An entity that stands in the town from the start.
struct EntityDefaultRecord {
    std::uint16_t ID = 0;
    const EntityData* Entity = nullptr;
    Vector3 Position;
    bool IsFlipped = false;
    GameVersion OnlyFromVersion;
    Ref<SceneObject> HierarchyParent;
    std::string SerializedInfo;
    // Hidden by this one until it is gone.
    std::vector<std::uint16_t> Owns;
    // The one that hides this one; 0 is none.
    std::uint16_t Parent = 0;

    void Fields(FieldVisitor& fields);
    std::string FindFault() const;
};

// The registry of a town's entities: it numbers, starts, shows, steps, saves and restores them.
class EntitiesController : public PlayerStored {
public:
    enum class ProduceableResult { Unknown, Available, Unavailable };
    using EntityPredicate = std::function<bool(EntityBase*)>;
    using RowPredicate = std::function<bool(const EntityData*)>;
    using EntityList = std::vector<EntityBase*>;
    using RowList = std::vector<const EntityData*>;

    // The last waiting view has been built.
    inline static Static<Event<EntitiesController*>> OnLoaded;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void Update() override;
    void OnDisabled() override;
    void OnDestroy() override;
    void OnDeactivated() override;

    JsonObject Serialize() override;
    void BeforeDeserialize() override;
    void Deserialize(const JsonObject& section) override;

    // ---- Numbers ----
    // 0 when all numbers are in use.
    std::uint16_t GetNextID(bool isDefault);
    void AddEntity(EntityBase* entity);
    void RemoveEntity(EntityBase* entity, bool isClearing);
    void RecalculateMaxID();
    // Queues the entity to be started and shown.
    void RegisterStart(EntityBase* entity);
    void IdentityChanged(EntityBase* entity, std::uint16_t before);

    // ---- Buildings in storage ----
    bool AddEntityInStorage(EntityBase* entity, bool = false);
    // Also one whose row is missing: it will be there with the row.
    void AddRowInStorage(int rowId);
    void RemoveEntityFromStorage(const EntityBase* entity);
    // False when there is none.
    bool RemoveEntityFromStorage(const EntityData* row);
    const RowList& GetEntitiesInStorage() const { return entitiesInStorage; }
    RowList GetEntitiesInStorage(const RowPredicate& predicate) const;
    RowList GetEntitiesInStorage(EntityCategory category) const;
    RowList GetEntitiesInStorage(int rowId) const;
    int storageCount() const { return int(entitiesInStorage.size()); }
    void SaleEntity(EntityBase* entity, const SharedItem& price, bool isClearing = false);
    // What it made, or was paid for, doesn't go with it.
    void TakeDown(EntityBase* entity, bool isClearing);

    // ---- Lookups, in the order of registration ----
    const std::vector<Ref<EntityBase>>& GetEntities() const { return entities; }
    EntityList GetEntities(int rowId) const;
    EntityList GetEntities(EntityCategory category) const;
    // Whose recipes make an item that shares a tag with the mask; 0 asks for untagged items.
    EntityList GetEntities(EntityCategory category, int tagMask) const;
    EntityList GetEntities(const EntityData* row) const;
    EntityList GetEntities(const EntityPredicate& predicate) const;
    template <class T>
    std::vector<T*> GetEntities(const EntityPredicate& predicate = {}) const {
        std::vector<T*> found;
        for (const Ref<EntityBase>& entity : entities) {
            T* match = dynamic_cast<T*>(entity.Get());
            if (match && (!predicate || predicate(entity))) found.push_back(match);
        }
        return found;
    }
    template <class T>
    std::vector<T*> GetEntities(const EntityData* row) const {
        return GetEntities<T>([row](EntityBase* entity) { return row && entity->EntityData() == row; });
    }
    template <class T>
    std::vector<T*> GetEntities(EntityCategory category) const {
        return GetEntities<T>(OfCategory(category));
    }
    Ref<EntityBase> GetEntity(std::string_view name) const;
    Ref<EntityBase> GetEntity(const EntityData* row) const;
    Ref<EntityBase> GetEntity(EntityCategory category) const;
    Ref<EntityBase> GetEntity(const EntityPredicate& predicate) const;
    template <class T>
    Ref<T> GetEntity(const EntityPredicate& predicate = {}) const {
        for (const Ref<EntityBase>& entity : entities) {
            T* match = dynamic_cast<T*>(entity.Get());
            if (match && (!predicate || predicate(entity))) return match;
        }
        return nullptr;
    }
    template <class T>
    Ref<T> GetEntity(EntityCategory category) const {
        return GetEntity<T>(OfCategory(category));
    }
    Ref<EntityBase> GetEntityByID(std::uint16_t id) const;
    // Its row is missing. It will stand there again, and keeps its number.
    bool IsAwaited(std::uint16_t id) const { return awaited.contains(id); }
    int CountEntities(const EntityPredicate& predicate) const;
    int GetEntityNo(const EntityBase* entity) const;

    ProduceableResult IsProduceable(const ItemData* item);
    void ForceUpdate();

    void ShowFoundations(EntityBase* current);
    void HideFoundations();
    bool FoundationsOn = false;

    // ---- Default entities of the current player's town ----
    static const std::vector<EntityDefaultRecord>& Defaults();
    static const EntityDefaultRecord* GetDefaults(std::uint16_t id);
    static std::optional<Vector3> GetDefaultPosition(std::uint16_t id);
    static SceneObject* GetOriginalParent(std::uint16_t id);
    static bool GetOriginalFlipped(std::uint16_t id);
    static std::string GetSerializedJSON(std::uint16_t id);
    static bool Loading();

private:
    using WaitingList = std::deque<Ref<EntityBase>>;

    std::vector<EntityDefaultRecord> defaults;
    // Filled when first asked.
    std::unordered_map<std::uint16_t, const EntityDefaultRecord*> defaultsById;
    std::vector<Ref<EntityBase>> entities;
    std::unordered_map<std::uint16_t, Ref<EntityBase>> entitiesById;
    RowList entitiesInStorage;
    std::vector<std::uint16_t> removed;
    UnknownRecords unknown;
    std::unordered_set<std::uint16_t> awaited;
    EntityNumbers numbers;
    // By item: how many entities stand ready to make it, -1 when no type does, -2 when not counted yet.
    std::vector<int> itemProducers;
    std::vector<Ref<iComponent>> components;
    WaitingList entitiesToStart;
    WaitingList entitiesToShow;
    WaitingList entitiesToShowLast;
    RoutineHandle showRoutine;
    // Of the first that waits to be started; all follow in the next one.
    std::int64_t startFrame = 0;
    bool noInsert = false;

    static EntityPredicate OfCategory(EntityCategory category);
    void CreateDefaults(const JsonObject& section);
    void CreateStored(const JsonArray& list);
    bool LacksRow(const JsonObject& record) const;
    void Await(JsonObject record);
    void MakeRoom();
    void CountProducer(EntityBase* entity, int change);
    void WatchRepair(EntityBase* entity);
    void EntityCreated(EntityBase* entity);
    void EntityDestroyed(EntityBase* entity, bool isClearing);

    void StartWaiting();
    void StopLoading();
    Routine StartAndShow();
    void UpdateHiddens(EntityBase* entity, bool isClearing);
};
