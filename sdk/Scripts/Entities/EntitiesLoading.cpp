#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityID.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr int sectionVersion = 3;
constexpr int viewsPerFrame = 5;
// Of the record of one whose row was missing.
constexpr const char* mark = "away";

std::vector<std::uint16_t> ReadNumbers(const JsonObject& section, const char* key, bool keepRepeats) {
    auto numbers =
        _ISerializeableHelpers::FromJsonArray<std::uint16_t>(JSONHelper::Get<JsonArray>(section, key));
    std::vector<bool> isThere(65536);
    if (!keepRepeats) {
        std::erase_if(numbers, [&](std::uint16_t number) {
            bool isRepeat = isThere[number];
            isThere[number] = true;
            return isRepeat;
        });
    }
    return numbers;
}

// One that fails doesn't keep the others from coming.
template <class Step>
void Do(EntityBase* entity, Step step) {
    if (!entity) return;
    try {
        step(*entity);
    } catch (const std::exception& error) {
        Log::Error(entity->name() + ": " + error.what());
    }
}

// One that can't be saved stays as it was last, or is at least there.
JsonObject RecordOf(EntityBase& entity) {
    JsonObject before = entity.JSONData;
    try {
        JsonObject record = entity.Serialize();
        entity.Unknown.WriteTo(record);
        // Room is made for it only when all views stand. Untouched scenery has no record otherwise.
        if (before.ContainsKey(mark)) {
            if (!record) record = {{"eId", entity.ID()}};
            record.Set(mark, true);
        }
        return record;
    } catch (const std::exception& error) {
        Log::Error(entity.ToString() + " can't be saved: " + error.what());
    }
    entity.JSONData = before;
    return before ? before : entity.EntityBase::Serialize();
}

// Into the storage, or else to the nearest free place. False for what has a fixed one.
bool MakeWay(MapObject* object) {
    EntityBase* entity = object->Entity();
    if (object->Storeable()) return entity->Controller->AddEntityInStorage(entity);
    Vector3 place;
    int all = PathGrid::Active()->Width();
    if (!object->Draggable || !Map::FindFreeSpace(object, object->GetObject()->Position(), place, all))
        return false;
    entity->SetViewObjectWorldPosition(place);
    object->ApplyToMap();
    return true;
}

}  // namespace

// ---- Default entities ----

const std::vector<EntityDefaultRecord>& EntitiesController::Defaults() {
    return ::Player::Current()->Entities->defaults;
}

const EntityDefaultRecord* EntitiesController::GetDefaults(std::uint16_t id) {
    auto& defaultsById = ::Player::Current()->Entities->defaultsById;
    if (defaultsById.empty()) {
        for (const EntityDefaultRecord& record : Defaults()) {
            const EntityDefaultRecord*& place = defaultsById[record.ID];
            if (place && place->Entity && record.Entity) {
                Log::Error(place->Entity->name + " and " + record.Entity->name +
                           " stand in the town from the start with one number, " + std::to_string(record.ID) +
                           ". One of them needs an odd number that was never used");
            }
            place = &record;
        }
        for (const EntityDefaultRecord& record : Defaults()) {
            std::vector<std::uint16_t> named = record.Owns;
            if (record.Parent != 0) named.push_back(record.Parent);
            for (std::uint16_t other : named) {
                if (defaultsById.contains(other)) continue;
                Log::Error("The default entity " + std::to_string(record.ID) + " names " +
                           std::to_string(other) + ", but none has that number");
            }
        }
    }
    auto found = defaultsById.find(id);
    return found == defaultsById.end() ? nullptr : found->second;
}

std::optional<Vector3> EntitiesController::GetDefaultPosition(std::uint16_t id) {
    const EntityDefaultRecord* record = GetDefaults(id);
    return record ? std::optional(record->Position) : std::nullopt;
}

SceneObject* EntitiesController::GetOriginalParent(std::uint16_t id) {
    const EntityDefaultRecord* record = GetDefaults(id);
    return record ? record->HierarchyParent.Get() : nullptr;
}

bool EntitiesController::GetOriginalFlipped(std::uint16_t id) {
    const EntityDefaultRecord* record = GetDefaults(id);
    return record && record->IsFlipped;
}

std::string EntitiesController::GetSerializedJSON(std::uint16_t id) {
    const EntityDefaultRecord* record = GetDefaults(id);
    return record ? record->SerializedInfo : "";
}

void EntitiesController::UpdateHiddens(EntityBase* entity, bool isClearing) {
    if (isClearing || entity->Controller != this) return;
    const EntityDefaultRecord* record = GetDefaults(entity->ID());
    if (!record) return;
    for (std::uint16_t id : record->Owns) {
        const EntityDefaultRecord* hidden = Extensions::Contains(removed, id) ? nullptr : GetDefaults(id);
        if (hidden) EntityBase::Create(hidden->Entity, hidden->Position, id, this);
    }
}

void EntitiesController::CreateDefaults(const JsonObject& section) {
    for (const EntityDefaultRecord& record : Defaults()) {
        if (Extensions::Contains(removed, record.ID)) continue;
        if (section && record.OnlyFromVersion.IsDefined() && Player->VersionLoaded < record.OnlyFromVersion) {
            removed.push_back(record.ID);
            continue;
        }
        if (record.Parent != 0 && !Extensions::Contains(removed, record.Parent)) continue;
        EntityBase* entity = EntityBase::Create(record.Entity, record.Position, record.ID, this);
        if (entity) entity->Defaults = &record;
    }
}

// ---- The section ----

JsonObject EntitiesController::Serialize() {
    std::vector<Ref<EntityBase>> told = entities;
    for (const Ref<EntityBase>& entity : told) {
        if (entity && (entity->IsDefault() || !entity->IsTemporary))
            Do(entity, [](EntityBase& saved) { saved.BeforeSerialize(); });
    }
    std::vector<std::uint16_t> free = numbers.FreeIDs();
    for (const Ref<EntityBase>& entity : entities) {
        if (entity->IsTemporary && !entity->IsDefault()) free.push_back(entity->IDLocal());
    }
    JsonArray list(int(entities.size()));
    for (const Ref<EntityBase>& entity : entities) {
        if (!entity->IsTemporary) {
            if (JsonObject record = RecordOf(*entity)) list.Add(record);
        } else if (entity->IsDefault() && !Extensions::Contains(removed, entity->ID())) {
            removed.push_back(entity->ID());
        }
    }
    JsonArray stored;
    for (const EntityData* row : entitiesInStorage) stored.Add(row->id);
    JsonObject section{{"max", numbers.MaxId()},
                       {"list", list},
                       {"stlist", stored},
                       {"rem", _ISerializeableHelpers::ToJsonArray(removed)},
                       {"fid", _ISerializeableHelpers::ToJsonArray(free)},
                       {"v", sectionVersion}};
    unknown.WriteTo(section);
    return section;
}

void EntitiesController::BeforeDeserialize() {
    // A town that is being cleared has nothing left to find, and taking out one after the other would take
    // long.
    std::vector<Ref<EntityBase>> leaving = std::move(entities);
    entities.clear();
    for (const Ref<EntityBase>& entity : leaving) {
        if (entity) entity->Destroy(true, true);
    }
    entities.clear();
    entitiesById.clear();
    removed.clear();
    numbers.Clear();
    entitiesToStart.clear();
    entitiesToShow.clear();
    entitiesToShowLast.clear();
    StopLoading();
}

void EntitiesController::OnDestroy() {
    BeforeDeserialize();
}

void EntitiesController::Deserialize(const JsonObject& section) {
    int version = JSONHelper::Get(section, "v", 1);
    JsonArray list = JSONHelper::Get<JsonArray>(section, "list");
    // Noted before anything is made, for a new entity must not get the number of one that is still to come.
    std::vector<std::uint16_t> used;
    for (const LooseValue& value : list) {
        auto id = JSONHelper::Get<std::uint16_t>(value.AsObject(), "eId", 0);
        if (!EntityID::GetDefault(id)) used.push_back(EntityID::GetID(id));
    }
    // From version 4 on, which only a later game writes, repeats count.
    numbers.Read(JSONHelper::Get<int>(section, "max", EntityNumbers::START_ID),
                 ReadNumbers(section, "fid", version >= 4), used);
    removed = ReadNumbers(section, "rem", version >= 4);
    CreateDefaults(section);

    unknown.Clear();
    awaited.clear();
    entitiesInStorage.clear();
    for (const LooseValue& id : JSONHelper::Get<JsonArray>(section, "stlist")) {
        AddRowInStorage(Extensions::Cast(id, -1));
    }
    if (version < 3) {
        for (const LooseValue& value : list) {
            JsonObject record = value.AsObject();
            auto id = JSONHelper::Get<std::uint16_t>(record, "eId", 0);
            if (EntityID::GetDefault(id) || !numbers.TakeOut(EntityID::GetID(id))) continue;
            const EntityData* row = EntityDatabase::instance()->Item(JSONHelper::Get(record, "sId", -1));
            Log::Error("Fixing existing ID found in FreeIDs: " + std::to_string(EntityID::GetID(id)) +
                       " for entity " + (row ? row->name : "null"));
        }
    }
    CreateStored(list);

    std::vector<Ref<EntityBase>> loaded = entities;
    for (const Ref<EntityBase>& entity : loaded) {
        if (entity && entity->JSONData) entity->AfterDeserialize(entity->JSONData);
    }
    ForceUpdate();
}

void EntitiesController::CreateStored(const JsonArray& list) {
    std::unordered_set<std::uint16_t> seen;
    for (const LooseValue& value : list) {
        JsonObject record = value.AsObject();
        auto id = JSONHelper::Get<std::uint16_t>(record, "eId", 0);
        // Two buildings in a damaged save stay two.
        if (record && !EntityID::GetDefault(id) && !seen.insert(id).second)
            record.Set("eId", GetNextID(false));
        if (LacksRow(record)) {
            Await(record);
            continue;
        }
        EntityBase::Create(record, this);
    }
    // Scenery that nobody has touched has no record.
    for (const EntityDefaultRecord& original : Defaults()) {
        if (original.Entity || IsAwaited(original.ID)) continue;
        JsonObject record{{"eId", original.ID}};
        if (LacksRow(record)) Await(record);
    }
}

void EntitiesController::Await(JsonObject record) {
    awaited.insert(JSONHelper::Get<std::uint16_t>(record, "eId", 0));
    record.Set(mark, true);
    unknown.Keep("list", record);
}

bool EntitiesController::LacksRow(const JsonObject& record) const {
    auto lacks = [&record](const char* key) {
        int type = JSONHelper::Get(record, key, -1);
        return type >= 0 && !EntityDatabase::instance()->Item(type);
    };
    // Those that stand there from the start name no row, and a building site also names what it will be.
    auto id = JSONHelper::Get<std::uint16_t>(record, "eId", 0);
    if (!EntityID::GetDefault(id) || record.ContainsKey("sId")) return lacks("sId") || lacks("bld");
    const EntityDefaultRecord* original = GetDefaults(id);
    return !(original && original->Entity) && !Extensions::Contains(removed, id);
}

// Where something else stands by now, the one that was away makes way, or the others do if it can't.
void EntitiesController::MakeRoom() {
    for (const Ref<EntityBase>& shown : std::vector(entities)) {
        Do(shown, [](EntityBase& entity) {
            if (!entity.JSONData.ContainsKey(mark)) return;
            entity.JSONData.Remove(mark);
            auto map = entity.GetData<ComponentMapObjectData>();
            MapObject* object = map ? map->mapObject.Get() : nullptr;
            if (!object || object->IsDynamic()) return;
            Map::ApplyTownUnitsToGrid(object);
            std::vector<Ref<MapObject>> others;
            bool isOnRoad = false;
            for (const GraphNode* node : Map::GetNodes(object->BoundingBoxCeiled())) {
                isOnRoad |= node->Tag() == GroundTag::Road;
                if (node->mapObject && node->mapObject != object)
                    Extensions::AddOnce(others, node->mapObject);
            }
            if ((!isOnRoad && others.empty()) || MakeWay(object)) return;
            Map::ApplyNavArea(object->BoundingBoxCeiled(), object, true);
            for (const Ref<MapObject>& other : others) MakeWay(other);
        });
    }
}

// ---- Starting and showing ----

bool EntitiesController::Loading() {
    const ::Player* player = ::Player::Active();
    return player && player->Entities && player->Entities->showRoutine.IsRunning();
}

// Only its own: another town may be on its way in.
void EntitiesController::StopLoading() {
    showRoutine.Stop();
    showRoutine = {};
}

void EntitiesController::RegisterStart(EntityBase* entity) {
    if (!showRoutine.IsRunning()) showRoutine = StartRoutine(this, StartAndShow());
    if (entitiesToStart.empty()) startFrame = Time::Frame();
    entitiesToStart.emplace_back(entity);
    EntityCategory category = entity->EntityData()->Category();
    if (category == EntityCategory::Animal || category == EntityCategory::Customer) {
        entitiesToShowLast.emplace_back(entity);
    } else if (noInsert || (entity->IsDefault() && category != EntityCategory::None)) {
        entitiesToShow.emplace_back(entity);
    } else {
        entitiesToShow.emplace_front(entity);
    }
}

// All that came in an earlier frame, and what they bring.
void EntitiesController::StartWaiting() {
    if (entitiesToStart.empty() || Time::Frame() <= startFrame) return;
    for (std::size_t i = 0; i < entitiesToStart.size(); ++i) {
        Do(entitiesToStart[i], [](EntityBase& entity) {
            entity.IsStarted = true;
            entity.Start();
        });
    }
    entitiesToStart.clear();
}

Routine EntitiesController::StartAndShow() {
    noInsert = false;
    co_await NextFrame();
    noInsert = true;
    int shown = 0;
    while (true) {
        if (shown == 0) StartWaiting();
        WaitingList& list = entitiesToShow.empty() ? entitiesToShowLast : entitiesToShow;
        if (list.empty()) break;
        // One that came just now starts in the next frame, before it is shown.
        if (!list.front() || list.front()->IsStarted) {
            Ref<EntityBase> entity = list.front();
            list.pop_front();
            Do(entity, [](EntityBase& shownNow) { shownNow.ViewObjectCreate(); });
            if (++shown < viewsPerFrame) continue;
        }
        shown = 0;
        co_await NextFrame();
    }
    noInsert = false;
    // Whoever makes room or is told may register entities, which need a new routine.
    showRoutine = {};
    MakeRoom();
    OnLoaded(this);
}
