#include "sdk/Scripts/Units/CitizenSpawner.h"

#include <algorithm>
#include <utility>

#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Road/Path.h"
#include "sdk/Scripts/Road/TheRoad.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

Vector3 PlaceOnLand() {
    AreaManager* land = AreaManager::instance();
    Ref<Area> area = land ? Extensions::GetRandom(land->AreasUnlocked) : nullptr;
    return area ? Extensions::GetRandomPoint(area->ZoneBorder()) : Vector3();
}

// On a footpath, or beside the road: a footpath cell counts twice as much as one of the road.
Vector3 PlaceForCitizen() {
    RoadBase::Cells paths;
    if (auto network = Path::Instance()) {
        for (const auto& [address, cell] : network->Points) paths.push_back(cell);
    }
    auto road = TheRoad::Instance();
    float pathShare = float(paths.size()), roadShare = road ? float(road->Points.size()) * 0.5f : 0;
    if (pathShare + roadShare == 0) return PlaceOnLand();
    if (Random::Value() < pathShare / (pathShare + roadShare))
        return Extensions::GetRandom(paths)->PointToWorld3D();
    Vector3 place = PlaceOnLand();
    SharedRoadPoint cell = TheRoad::GetNearestRoad(place);
    std::vector<GraphNode*> sidewalk = cell ? cell->GetPointNodes() : std::vector<GraphNode*>();
    std::erase_if(sidewalk, [](const GraphNode* node) { return node->Tag() != 2; });
    return sidewalk.empty() ? place : Extensions::GetRandom(sidewalk)->position;
}

}  // namespace

void CitizenSpawner::MobKind::Fields(FieldVisitor& fields) {
    fields("Entity", Entity)("Level", Level)("NeededQuests", NeededQuests)("MaxCount", MaxCount);
    fields("PlayerGot", PlayerGot);
}

void CitizenSpawner::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("MaxMobs", MaxMobs)("IncreaseByOnePerLevels", IncreaseByOnePerLevels);
    fields("forcedMobs", forcedMobs)("mobs", mobs);
}

void CitizenSpawner::OnWake() {
    Instance.TakeLatest(this);
    Player::OnAfterLoaded.Add(this, &CitizenSpawner::OnAfterLoaded);
    Player::OnLevelUp.Add(this, &CitizenSpawner::DoSpawn);
    Player::OnBeforeLoad.Add(this, &CitizenSpawner::OnBeforeLoad);
}

void CitizenSpawner::OnBeforeLoad(Player*, bool) {
    CleanupMobs();
}

void CitizenSpawner::OnAfterLoaded(Player* player, bool) {
    DoSpawn(player);
}

int CitizenSpawner::MaxMobsFinal(const Player* player) const {
    return MaxMobs + (IncreaseByOnePerLevels == 0 ? 0 : player->level() / IncreaseByOnePerLevels);
}

void CitizenSpawner::SetCitizensEnabled(bool value) {
    if (value == std::exchange(isEnabled, value)) return;
    value ? DoSpawn(Player::Active()) : CleanupMobs();
}

void CitizenSpawner::DoSpawn(Player* player) {
    // On a visit the own town isn't there to come to.
    if (!isEnabled || player != Player::Active()) return;
    loading.Stop();
    loading = StartRoutine(this, MobSpawnRoutine(player));
}

void CitizenSpawner::CleanupMobs() {
    loading.Stop();
    for (std::vector<MobKind>* kinds : {&forcedMobs, &mobs}) {
        for (MobKind& kind : *kinds) kind.Existing.clear();
    }
    for (const Ref<EntityBase>& citizen : std::exchange(existing, {})) {
        if (citizen) citizen->Destroy(false, true);
    }
}

CitizenSpawner::Kinds CitizenSpawner::FilterMobs(Player* player, std::vector<MobKind>& kinds) {
    Kinds fitting;
    for (MobKind& kind : kinds) {
        auto isComplete = [&](const QuestData* quest) { return player->Quests->IsComplete(quest); };
        auto isOwned = [&](const EntityData* row) { return !player->Entities->GetEntities(row).empty(); };
        if (kind.Level <= player->level() && std::ranges::all_of(kind.NeededQuests, isComplete) &&
            std::ranges::all_of(kind.PlayerGot, isOwned))
            fitting.push_back(&kind);
    }
    return fitting;
}

Routine CitizenSpawner::MobSpawnRoutine(Ref<Player> player) {
    Kinds forced = FilterMobs(player, forcedMobs);
    co_await Seconds(1);
    Kinds others = FilterMobs(player, mobs);
    co_await Seconds(1);
    auto present = int(player->Entities->GetEntities(EntityCategory::Customer).size());
    for (int left = MaxMobsFinal(player) - present; left > 0; --left) {
        if (EntityBase* citizen = CreateMob(forced.empty() ? others : forced, player))
            existing.emplace_back(citizen);
        co_await Seconds(Random::Range(1.0f, 4.0f));
    }
}

EntityBase* CitizenSpawner::CreateMob(Kinds& kinds, Player* player) {
    MobKind* kind = Extensions::GetRandom(kinds);
    auto isComplete = [&] { return int(kind->Existing.size()) >= kind->MaxCount; };
    if (!kind || isComplete()) return nullptr;
    EntityBase* citizen = EntityBase::Create(kind->Entity, PlaceForCitizen(), 0, player->Entities);
    if (!citizen) return nullptr;
    if (!citizen->ViewObject) citizen->ViewObjectCreate();
    kind->Existing.emplace_back(citizen);
    if (isComplete()) std::erase(kinds, kind);
    return citizen;
}
