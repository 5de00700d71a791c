/*
 * Supplies the rules by which MobSpawner brings townspeople: how many there may be, how many there
 * are and where they appear. A finished load calls DoSpawn, and the routine of the base class then
 * asks for both numbers and calls Bring for each newcomer. Places are drawn from footpaths, from
 * sidewalks by the road or, failing those, from unlocked land.
 */
#include "sdk/Scripts/Units/CitizenSpawner.h"

#include <vector>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

Vector3 PlaceOnLand() {
    AreaManager* land = AreaManager::instance();
    Ref<Area> area = land ? Extensions::GetRandom(land->AreasUnlocked) : nullptr;
    // Without an unlocked area the place is a default Vector3.
    return area ? Extensions::GetRandomPoint(area->ZoneBorder()) : Vector3();
}

// On a footpath, or beside the road: a footpath cell counts twice as much as one of the road.
Vector3 PlaceForCitizen() {
    RoadBase::Cells paths;
    if (auto network = Path::Instance()) {
        for (const auto& [address, cell] : network->Points) paths.push_back(cell);
    }
    auto road = TheRoad::Instance();
    // With 30 footpath cells and 20 road cells the shares are 30 and 10, so three of four citizens
    // start on a footpath.
    float pathShare = float(paths.size()), roadShare = road ? float(road->Points.size()) * 0.5f : 0;
    // Also keeps the division below from being zero by zero.
    if (pathShare + roadShare == 0) return PlaceOnLand();
    // Without footpaths the share is 0 and the comparison fails, so no cell is drawn from an empty
    // list.
    if (Random::Value() < pathShare / (pathShare + roadShare))
        return Extensions::GetRandom(paths)->PointToWorld3D();
    Vector3 place = PlaceOnLand();
    // The random place only serves to pick a stretch of road. If that has no sidewalk node, or
    // there is no road, the place itself is used.
    SharedRoadPoint cell = TheRoad::GetNearestRoad(place);
    std::vector<GraphNode*> sidewalk = cell ? cell->GetPointNodes() : std::vector<GraphNode*>();
    std::erase_if(sidewalk, [](const GraphNode* node) { return node->Tag() != GroundTag::Sidewalk; });
    return sidewalk.empty() ? place : Extensions::GetRandom(sidewalk)->position;
}

}  // namespace

void CitizenSpawner::Fields(FieldVisitor& fields) {
    MobSpawner::Fields(fields);
    fields("MaxMobs", MaxMobs)("IncreaseByOnePerLevels", IncreaseByOnePerLevels);
}

void CitizenSpawner::OnWake() {
    MobSpawner::OnWake();
    Instance.TakeLatest(this);
    Player::OnAfterLoaded.Add(this, &CitizenSpawner::OnAfterLoaded);
}

void CitizenSpawner::OnAfterLoaded(Player* player, bool) {
    DoSpawn(player);
}

int CitizenSpawner::MaxMobsFinal(const Player* player) const {
    // Whole division: with 10 and 7, level 20 gives 10 + 2 = 12. A step of 0 turns the growth off
    // and avoids dividing by zero.
    return MaxMobs + (IncreaseByOnePerLevels == 0 ? 0 : player->level() / IncreaseByOnePerLevels);
}

int CitizenSpawner::PresentCount(const Player* player) const {
    // Counts all customers of the player, including those that aren't in the list of this spawner.
    return int(player->Entities->GetEntities(EntityCategory::Customer).size());
}

void CitizenSpawner::Bring(const MobKind& kind, Player* player) {
    Vector3 place = Map::FindFreeGround(PlaceForCitizen());
    EntityBase* citizen = EntityBase::Create(kind.Entity, place, 0, player->Entities);
    // The view is made only if creating the entity succeeded and didn't already bring one.
    if (citizen && !citizen->ViewObject) citizen->ViewObjectCreate();
}
