#include "sdk/Scripts/Map/Road/Path.h"

#include <algorithm>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/world/Colliders.h"
#include "sdk/Scripts/Bubbles/BubbleButton.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIConfirmAction.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Map/Road/RoadFlag.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {
constexpr const char* section = "pathPoints";
}

void Path::OnWake() {
    instance.TakeLatest(this);
}

void Path::Start() {
    PlayerData::SerializationSubscribe<JsonObject>(section, this, &Path::Serialize, &Path::Deserialize);
    if (auto camera = GameCamera::instance()) camera->preClick.Add(this, &RoadNetwork::PreClick);
    GameCamera::OnClick.Add(this, &Path::MapClick);
}

// ---- Cells ----

void Path::ReCalPointTypes() {
    if (!TheRoad::Instance()) return RoadBase::ReCalPointTypes();
    for (auto& [address, cell] : Points) cell->Type = Neighbours(*cell);
}

// ---- An edit ----

bool Path::MayPaint(const RoadPoint& cell) const {
    return cell.GetPointNodes().front()->Tag() == GroundTag::Plain;
}

int Path::BillableCount() const {
    auto road = TheRoad::Instance();
    return int(std::ranges::count_if(UnconfirmedPoints, [&](const SharedRoadPoint& cell) {
        return !road || road->FindOn(*cell).empty();
    }));
}

void Path::RefreshFlags() {
    if (CurrentPoint && !Flags.empty()) Flags[0]->MoveToDefault();
}

void Path::ConfirmChanges(bool forced) {
    if (!forced && !Pay()) return;
    RoadCrossPoints.clear();
    if (auto road = TheRoad::Instance()) road->RefreshCrosses();
    RoadNetwork::ConfirmChanges(forced);
    EditModeOff();
}

void Path::CancelChanges() {
    for (const SharedRoadPoint& cell : RoadCrossPoints) cell->IsCross = false;
    RoadCrossPoints.clear();
    if (auto road = TheRoad::Instance()) road->ReBuild(true);
    RoadNetwork::CancelChanges();
    EditModeOff();
    ReBuild(true);
}

Path::Cells Path::GetSortedByDistancePoints(const RoadPoint& cell) {
    Cells candidates;
    for (const auto& [address, own] : Points) candidates.push_back(own);
    if (auto road = TheRoad::Instance()) {
        for (const auto& [address, crossed] : road->Points) {
            if (!IsOnLand(*crossed)) continue;
            for (float x : {-CellWidth, 0.0f, CellWidth}) {
                for (float z : {-CellHeight, 0.0f, CellHeight}) {
                    candidates.push_back(
                        std::make_shared<RoadPoint>(crossed->PointToWorld3D() + Vector3(x, 0, z), this));
                }
            }
        }
    }
    SortByDistance(candidates, cell);
    return candidates;
}

Routine Path::AutomaticBuild(std::optional<Nodes> avoided) {
    return BuildFrom(CurrentPoint, std::move(avoided));
}

Routine Path::BuildFrom(SharedRoadPoint start, std::optional<Nodes> avoided) {
    const bool isEdit = !avoided;
    co_await NextFrame();
    Cells targets = GetSortedByDistancePoints(*start);
    if (targets.empty()) co_return;
    PathRules rules;
    rules.isAllowed = [&](const GraphNode& node) {
        return !(avoided && Extensions::Contains(*avoided, &node)) &&
               RoadPoint(node.position, this).IsAvailible();
    };
    Cells run;
    for (GraphNode* node :
         PathGrid::FindPath(start->PointToWorld3D(), targets.front()->PointToWorld3D(), rules)) {
        run.push_back(std::make_shared<RoadPoint>(node->position, this));
    }
    // The player gets the cell also where no way leads to.
    if (isEdit && run.empty()) run.push_back(start);
    OnAfterPathFind(run, isEdit);
}

void Path::OnAfterPathFind(const Cells& run, bool isEdit) {
    if (isEdit) return Lay(run);
    for (const SharedRoadPoint& cell : run) {
        if (HavePoint(cell->Point)) continue;
        AddPoint(cell);
        MakeCrossing(cell);
        SetTags(*cell);
    }
    ReBuild(true);
    RebuildFences();
}

void Path::CheckCross(const SharedRoadPoint& cell) {
    for (const SharedRoadPoint& crossed : MakeCrossing(cell)) RoadCrossPoints.push_back(crossed);
}

// Answers the road cells that weren't one.
Path::Cells Path::MakeCrossing(const SharedRoadPoint& cell) {
    Cells made;
    auto road = TheRoad::Instance();
    if (!road) return made;
    for (const SharedRoadPoint& crossed : road->FindOn(*cell)) {
        cell->IsCross = true;
        bool isStraight = crossed->Type == RoadPointType::LineLR || crossed->Type == RoadPointType::LineUD;
        if (crossed->IsCross || !isStraight) continue;
        crossed->IsCross = true;
        made.push_back(crossed);
    }
    if (!made.empty()) road->ReBuild(true);
    return made;
}

Routine Path::BuildPathForHouse(Nodes building, Vector3 entrance) {
    co_await NextFrame();
    Delete(FindRoadInNodes(building));
    auto start = std::make_shared<RoadPoint>(entrance, this);
    if (!start->IsAvailible()) {
        auto inside = std::ranges::find_if(building, &GraphNode::Walkable);
        if (inside != building.end()) start = std::make_shared<RoadPoint>((*inside)->position, this);
    }
    if (HavePoint(start->Point)) co_return;
    StartRoutine(this, BuildFrom(start, building));
}

// ---- Taking away ----

void Path::MapClick(SceneObject* tapped) {
    bool isOwn = Player::Active() == Player::Current();
    if (tapped || !isOwn || !DeleteButton || GameCamera::IsRestricted(MapRestrictions::Clicks)) return;
    Ray ray = GameCamera::instance()->PointerRay();
    if (Colliders::Raycast(ray, GameCamera::nearReach, LayersManager::clickable)) return;
    SelectRoadPart();
    if (!CurrentPoint || CurrentPoint->NotDeleted) return;
    Vector2 place = CurrentPoint->PointToWorld();
    DeleteButton->GetObject()->SetPosition({place.x, 2, place.y});
    DeleteButton->GetObject()->SetActive(true);
    auto button = dynamic_cast<BubbleButton*>(DeleteButton->bubbles.front().Get());
    button->onClick = [this] {
        auto* window = GUIManager::OpenWindow<UIConfirmAction>();
        if (!window) return;
        auto hide = [this] { DeleteButton->GetObject()->SetActive(false); };
        auto confirm = [this, hide] {
            StartRoutine(this, Delete());
            hide();
        };
        window->Init(confirm, hide, DeleteRoadTag);
    };
}

Routine Path::Delete() {
    co_await NextFrame();
    Delete(GetLine(CurrentPoint));
}

void Path::Delete(const Cells& cells) {
    for (const SharedRoadPoint& cell : cells) DeleteTags(*cell);
    Delete(cells, true);
    if (auto road = TheRoad::Instance()) road->RefreshCrosses();
    RebuildFences();
}

void Path::Delete(const Cells& cells, bool rebuild) {
    for (const SharedRoadPoint& cell : cells) RemovePoint(cell);
    if (rebuild) ReBuild(true);
}

void Path::DeleteAll() {
    CurrentPoint = nullptr;
    for (auto& [address, cell] : Points) DeleteTags(*cell);
    Init(InitPoints);
    for (auto& [address, cell] : Points) SetTags(*cell);
    if (auto road = TheRoad::Instance()) road->RefreshCrosses();
    ReBuild(true);
}

// ---- The grid ----

// The road and its sidewalk stay what they are.
void Path::SetTags(const RoadPoint& cell) {
    Nodes nodes = cell.GetPointNodes();
    if (nodes.size() == 1 && !nodes[0]->IsRoadOrSidewalk()) nodes[0]->SetTag(GroundTag::Footpath);
}

void Path::DeleteTags(const RoadPoint& cell) {
    for (GraphNode* node : cell.GetPointNodes()) {
        if (node->Tag() == GroundTag::Footpath) node->SetTag(GroundTag::Plain);
    }
}

// ---- Saves ----

Path::Cells Path::ConfirmedPoints() const {
    Cells confirmed = RoadNetwork::ConfirmedPoints();
    // Gone only when the road above them is paid.
    if (auto road = TheRoad::Instance())
        confirmed.insert(confirmed.end(), road->PathInside.begin(), road->PathInside.end());
    return confirmed;
}

JsonObject Path::Serialize(Player*) const {
    auto road = TheRoad::Instance();
    Cells crossed = road ? road->ConfirmedPoints() : Cells();
    std::vector<RoadPoint> saved;
    for (const SharedRoadPoint& cell : ConfirmedPoints()) {
        saved.push_back(*cell);
        if (road) saved.back().IsCross = cell->IsCross && LiesOn(*cell, crossed);
    }
    return RoadNetwork::Serialize(saved, section);
}

void Path::Deserialize(Player*, const JsonObject& data) {
    RoadNetwork::Deserialize(data, section);
    RoadCrossPoints.clear();
    auto road = TheRoad::Instance();
    for (auto& [address, cell] : Points) {
        SetTags(*cell);
        // The road may have been read before.
        if (road && !road->FindOn(*cell).empty()) cell->IsCross = true;
    }
    if (DeleteButton) DeleteButton->GetObject()->SetActive(false);
    ReBuild(true);
}
