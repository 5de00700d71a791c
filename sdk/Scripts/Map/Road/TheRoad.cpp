#include "sdk/Scripts/Map/Road/TheRoad.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Map/Road/RoadFlag.h"
#include "sdk/Scripts/Map/Road/RoadSearcher.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {
constexpr const char* section = "roadPoints";
}

void TheRoad::OnWake() {
    instance.TakeLatest(this);
}

void TheRoad::Start() {
    PlayerData::SerializationSubscribe<JsonObject>(section, this, &TheRoad::Serialize, &TheRoad::Deserialize);
}

// ---- Cells ----

SharedRoadPoint TheRoad::GetNearestRoad(const Vector3& position) {
    SharedRoadPoint nearest;
    float shortest = 0;
    if (!instance) return nearest;
    for (const auto& [address, cell] : instance->Points) {
        float distance = (cell->PointToWorld() - Vector2(position.x, position.z)).SquaredLength();
        if (nearest && distance >= shortest) continue;
        nearest = cell;
        shortest = distance;
    }
    return nearest;
}

SharedRoadPoint TheRoad::GetNearestRoad(const GraphNode* node) {
    return GetNearestRoad(node->position);
}

Vector3 TheRoad::GetNearestRoadPoint(const Vector3& position) {
    SharedRoadPoint nearest = GetNearestRoad(position);
    return nearest ? nearest->PointToWorld3D() : position;
}

Vector3 TheRoad::GetNearestRoadPoint(const GraphNode* node) {
    return GetNearestRoadPoint(node->position);
}

TheRoad::Cells TheRoad::EndPoints() const {
    Cells ends;
    for (const auto& [address, cell] : Points) {
        using enum RoadPointType;
        RoadPointType sides = Neighbours(*cell);
        if (sides == Left || sides == Right || sides == Top || sides == Bottom) ends.push_back(cell);
    }
    return ends;
}

void TheRoad::ReCalPointTypes() {
    RoadBase::ReCalPointTypes();
    for (auto& [address, cell] : Points) {
        using enum RoadPointType;
        if (!cell->IsCross) continue;
        if (cell->Type <= LineLR) {
            cell->Type = CrossLR;
        } else if (cell->Type == Top || cell->Type == Bottom || cell->Type == LineUD) {
            cell->Type = CrossTB;
        }
    }
}

// ---- An edit ----

void TheRoad::EditModeOff() {
    RoadNetwork::EditModeOff();
    PathInside.clear();
    newCrosses.clear();
}

void TheRoad::RefreshFlags() {
    if (!CurrentPoint || Flags.empty()) return;
    bool isJoined = HaveNeiberhoods(*CurrentPoint);
    for (std::size_t i = 0; i < Flags.size(); ++i) {
        Flags[i]->GetObject()->SetActive(i == 0 || !isJoined);
        isJoined ? Flags[i]->MoveToCenter() : Flags[i]->MoveToDefault();
    }
}

void TheRoad::ConfirmChanges(bool forced) {
    if (!forced && !Pay()) return;
    RoadNetwork::ConfirmChanges(forced);
    EditModeOff();
}

void TheRoad::CancelChanges() {
    RoadNetwork::CancelChanges();
    if (auto path = Path::Instance()) {
        for (const SharedRoadPoint& taken : PathInside) {
            path->AddPoint(taken);
            for (const SharedRoadPoint& cell : FindOn(*taken)) cell->IsCross = true;
        }
        for (const SharedRoadPoint& cell : newCrosses) cell->IsCross = false;
        for (auto& [address, cell] : path->Points) cell->IsCross = cell->IsCross && !FindOn(*cell).empty();
        path->ReBuild(true);
    }
    EditModeOff();
    ReBuild(true);
}

Routine TheRoad::AutomaticBuild(std::optional<Nodes>) {
    co_await NextFrame();
    Lay(GetRoadForPoint());
}

TheRoad::Cells TheRoad::GetSortedByDistancePoints(const RoadPoint& cell) {
    Cells candidates;
    for (const auto& [address, own] : Points) {
        if (IsOnLand(*own)) candidates.push_back(own);
    }
    SortByDistance(candidates, cell);
    return candidates;
}

TheRoad::Cells TheRoad::GetRoadForPoint() {
    if (!CurrentPoint) return {};
    Cells targets = GetSortedByDistancePoints(*CurrentPoint), run;
    if (!targets.empty()) run = RoadSearcher(this, targets.front()).FindPath(CurrentPoint);
    return run.empty() ? Cells{CurrentPoint} : run;
}

// ---- Footpaths across it ----

void TheRoad::CheckCross(const SharedRoadPoint& cell) {
    auto path = Path::Instance();
    if (!path) return;
    TakeOver(cell);
    // Where the road ended, a footpath may run on below it now.
    for (Vector2 side : {Vector2(CellWidth, 0), {-CellWidth, 0}, {0, -CellHeight}, {0, CellHeight}}) {
        auto next = Points.find(PointAddress(cell->Point + side));
        if (next != Points.end()) TakeOver(next->second);
    }
    path->Delete(PathInside, true);
    KeepCrosses();
}

void TheRoad::TakeOver(const SharedRoadPoint& cell) {
    for (const SharedRoadPoint& path : Path::Instance()->FindOn(*cell)) {
        if (!cell->IsCross) newCrosses.push_back(cell);
        path->IsCross = cell->IsCross = true;
        if (IsInside(*cell, *path)) Extensions::AddOnce(PathInside, path);
    }
}

// In the middle of the road cell, or in the middle of a side where the road goes on.
bool TheRoad::IsInside(const RoadPoint& cell, const RoadPoint& path) const {
    Vector2 offset = path.PointToWorld() - cell.PointToWorld();
    int x = int(std::lround(offset.x)), z = int(std::lround(offset.y));
    if (x != 0 && z != 0) return false;
    return (x == 0 && z == 0) || HavePoint(cell.Point + Vector2(float(x) * CellWidth, float(z) * CellHeight));
}

void TheRoad::KeepCrosses() {
    auto path = Path::Instance();
    if (!path) return;
    for (auto& [address, cell] : Points) cell->IsCross = cell->IsCross && !path->FindOn(*cell).empty();
}

void TheRoad::RefreshCrosses() {
    KeepCrosses();
    ReBuild(true);
    for (auto& [address, cell] : Points) SetTags(*cell);
}

// ---- Taking away ----

Routine TheRoad::Delete() {
    co_await NextFrame();
    Delete(GetLine(CurrentPoint));
}

void TheRoad::Delete(const Cells& cells) {
    for (const SharedRoadPoint& cell : cells) {
        RemovePoint(cell);
        DeleteTags(*cell);
    }
    ReBuild(true);
    if (auto path = Path::Instance()) path->ReBuild(true);
    RebuildFences();
}

void TheRoad::DeleteAll() {
    CurrentPoint = nullptr;
    for (auto& [address, cell] : Points) DeleteTags(*cell);
    Init(InitPoints);
    RefreshCrosses();
}

// ---- The grid ----

void TheRoad::SetTags(const RoadPoint& cell) {
    for (GraphNode* node : cell.GetPointNodes()) node->SetTag(GroundTag::Road);
}

void TheRoad::DeleteTags(const RoadPoint& cell) {
    for (GraphNode* node : cell.GetPointNodes()) {
        std::erase(_sidewalkNodes, node);
        node->SetTag(GroundTag::Plain);
    }
    auto path = Path::Instance();
    if (!path) return;
    for (const SharedRoadPoint& left : path->FindOn(cell)) path->SetTags(*left);
}

void TheRoad::AddToSidewalk(GraphNode* node) {
    if (node->Tag() != GroundTag::Footpath) node->SetTag(GroundTag::Sidewalk);
    Extensions::AddOnce(_sidewalkNodes, node);
}

// ---- Saves ----

JsonObject TheRoad::Serialize(Player*) const {
    auto path = Path::Instance();
    Cells paths = path ? path->ConfirmedPoints() : Cells();
    std::vector<RoadPoint> saved;
    for (const SharedRoadPoint& cell : ConfirmedPoints()) {
        saved.push_back(*cell);
        if (!path) continue;
        // As it was before unpaid cells of either network came.
        saved.back().IsCross =
            LiesOn(*cell, cell->IsCross ? paths : PathInside) && !Extensions::Contains(newCrosses, cell);
    }
    return RoadNetwork::Serialize(saved, section);
}

void TheRoad::Deserialize(Player*, const JsonObject& data) {
    RoadNetwork::Deserialize(data, section);
    ReBuild(true);
    auto path = Path::Instance();
    for (auto& [address, cell] : Points) {
        SetTags(*cell);
        if (!path) continue;
        for (const SharedRoadPoint& crossing : path->FindOn(*cell)) crossing->IsCross = true;
    }
    if (path) path->ReBuild(true);
}
