#include "sdk/Scripts/Map/Road/RoadNetwork.h"

#include <algorithm>
#include <limits>
#include <set>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/Road/RoadFlagBase.h"
#include "sdk/Scripts/Map/Road/RoadHighlight.h"
#include "sdk/Scripts/Map/Road/UIRoadEditInterface.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"

void RoadNetwork::Fields(FieldVisitor& fields) {
    RoadBase::Fields(fields);
    fields("Flags", Flags)("DeleteButton", DeleteButton);
}

// ---- An edit ----

bool RoadNetwork::EditMode() {
    return GUIManager::IsRoadEditing();
}

void RoadNetwork::AddPoint(const Vector3& position) {
    AddPoint(std::make_shared<RoadPoint>(position, this), true);
}

void RoadNetwork::AddPoint(const SharedRoadPoint& cell, bool automaticBuild) {
    // What comes after the price was asked would be free.
    if (stage == Stage::Confirming || !cell->IsAvailible() || HavePoint(cell->Point)) return;
    if (!automaticBuild && !MayPaint(*cell)) return;
    CurrentPoint = cell;
    if (stage == Stage::None) EditModeOn();
    if (stage == Stage::None) return;
    if (automaticBuild) {
        StartRoutine(this, AutomaticBuild(std::nullopt), building);
    } else {
        Lay({cell});
    }
}

void RoadNetwork::MapClickEdit(Vector2 screenPoint) {
    // The finger that has painted only lets go.
    auto hasPainted = [](const Ref<RoadFlagBase>& flag) { return flag->HasPainted(); };
    if (std::ranges::any_of(Flags, hasPainted)) return;
    AddPoint(GameCamera::instance()->ScreenPointToNavCoord(screenPoint));
}

void RoadNetwork::Lay(const Cells& cells) {
    for (const SharedRoadPoint& cell : cells) {
        if (HavePoint(cell->Point)) continue;
        AddPoint(cell);
        UnconfirmedPoints.push_back(cell);
        CheckCross(cell);
    }
    ReBuild(true);
    RefreshFlags();
    if (auto* window = GUIManager::GetOpened<UIRoadEditInterface>()) window->UpdateText(GetPrice());
}

void RoadNetwork::EditModeOn() {
    if (!CurrentPoint) return;
    // Which ends an edit of the other network.
    if (EditMode()) WindowBase::Close<UIRoadEditInterface>();
    auto* window = GUIManager::OpenWindow<UIRoadEditInterface>();
    if (!window || !window->IsOpened()) return;
    stage = Stage::Open;
    window->Init([this] { ConfirmChanges(false); }, [this] { CancelChanges(); });
    window->UpdateText(GetPrice());
    WindowBackground::Instance()->MapClick.Add(this, &RoadNetwork::MapClickEdit);
    GUIManager::OnWindowClosed().Add(this, &RoadNetwork::OnWindowClosed);
    for (const Ref<RoadFlagBase>& flag : Flags) flag->GetObject()->SetActive(true);
    RefreshFlags();
}

void RoadNetwork::EditModeOff() {
    if (stage == Stage::None) return;
    stage = Stage::None;
    StopRoutines(this, building);
    GUIManager::OnWindowClosed().Remove(this, &RoadNetwork::OnWindowClosed);
    if (auto background = WindowBackground::Instance()) {
        background->MapClick.Remove(this, &RoadNetwork::MapClickEdit);
    }
    if (auto* window = GUIManager::GetOpened<UIRoadEditInterface>()) window->Close();
    for (const Ref<RoadFlagBase>& flag : Flags) flag->GetObject()->SetActive(false);
}

// By the back key, or because another one opens.
void RoadNetwork::OnWindowClosed(WindowBase* window) {
    if (stage == Stage::Open && dynamic_cast<UIRoadEditInterface*>(window)) CancelChanges();
}

SharedItem RoadNetwork::GetPrice() const {
    return EntityRoadBuilder::Price(RoadBuilder, BillableCount());
}

bool RoadNetwork::Pay() {
    if (stage != Stage::Open) return false;
    stage = Stage::Confirming;
    // A run that is still on its way isn't in the price.
    StopRoutines(this, building);
    return EntityRoadBuilder::TakeMoney(
        RoadBuilder, BillableCount(), [this] { ConfirmChanges(true); }, [this] { CancelChanges(); });
}

void RoadNetwork::ConfirmChanges(bool) {
    for (auto& [address, cell] : Points) SetTags(*cell);
    UnconfirmedPoints.clear();
    RebuildFences();
}

// Their gates stand on footpaths.
void RoadNetwork::RebuildFences() {
    if (auto fences = HouseFenceBuilder::Instance()) fences->ReBuild(-1);
}

void RoadNetwork::CancelChanges() {
    for (const SharedRoadPoint& cell : UnconfirmedPoints) RemovePoint(cell);
    UnconfirmedPoints.clear();
}

// ---- Selection ----

SharedRoadPoint RoadNetwork::GetRoadPoint(const Vector3& position) {
    RoadPoint wanted(position, this);
    auto found = Points.find(PointAddress(wanted.Point));
    return found != Points.end() && found->second->Point == wanted.Point ? found->second : nullptr;
}

void RoadNetwork::SelectRoadPart() {
    CurrentPoint = GetRoadPoint(GameCamera::instance()->ScreenPointToNavCoord(Pointer::Position()));
    RoadHighlight::HighlightLine(GetLine(CurrentPoint));
}

RoadNetwork::Cells RoadNetwork::GetLine(const SharedRoadPoint& cell) {
    if (!cell || cell->NotDeleted) return {};
    Cells line{cell};
    Vector2 x(CellWidth, 0), y(0, CellHeight);
    if (HavePoint(cell->Point - x) || HavePoint(cell->Point + x)) {
        AddLine(line, *cell, -x, y);
        AddLine(line, *cell, x, y);
    } else {
        AddLine(line, *cell, y, x);
        AddLine(line, *cell, -y, x);
    }
    return line;
}

void RoadNetwork::AddLine(Cells& line, const RoadPoint& from, Vector2 step, Vector2 side) {
    for (Vector2 point = from.Point + step;; point += step) {
        auto next = Points.find(PointAddress(point));
        if (next == Points.end() || next->second->NotDeleted) return;
        if (HavePoint(point - side) || HavePoint(point + side)) return;
        line.push_back(std::make_shared<RoadPoint>(point, this));
    }
}

void RoadNetwork::PreClick() {
    if (DeleteButton) DeleteButton->HideUnlessPressed();
}

// ---- The grid ----

RoadNetwork::Cells RoadNetwork::FindRoadInNodes(const Nodes& nodes) const {
    Cells found;
    for (const GraphNode* node : nodes) {
        if (node->Tag() == GroundTag::Plain) continue;
        for (const auto& [address, cell] : Points) {
            if (Extensions::Contains(cell->GetPointNodes(), node)) found.push_back(cell);
        }
    }
    return found;
}

RoadNetwork::Cells RoadNetwork::FindOn(const RoadPoint& cell) const {
    Cells found;
    for (const auto& [address, own] : Points) {
        if (own->NodesContainPoint(cell)) found.push_back(own);
    }
    return found;
}

bool RoadNetwork::LiesOn(const RoadPoint& cell, const Cells& others) {
    return std::ranges::any_of(others,
                               [&](const SharedRoadPoint& other) { return cell.NodesContainPoint(*other); });
}

bool RoadNetwork::IsOnLand(const RoadPoint& cell) {
    Nodes nodes = cell.GetPointNodes();
    return !nodes.empty() && nodes[0]->area != -1;
}

void RoadNetwork::SortByDistance(Cells& cells, const RoadPoint& from) {
    std::ranges::stable_sort(
        cells, {}, [&](const SharedRoadPoint& cell) { return (cell->Point - from.Point).SquaredLength(); });
}

// ---- Saves ----

RoadNetwork::Cells RoadNetwork::ConfirmedPoints() const {
    Cells confirmed;
    for (const auto& [address, cell] : Points) {
        if (!Extensions::Contains(UnconfirmedPoints, cell)) confirmed.push_back(cell);
    }
    return confirmed;
}

JsonObject RoadNetwork::Serialize(const std::vector<RoadPoint>& cells, const std::string& key) {
    JsonArray saved;
    for (const RoadPoint& cell : cells) {
        saved.Add(
            JsonArray(std::vector<LooseValue>{cell.Point.x, cell.Point.y, cell.IsCross, cell.NotDeleted}));
    }
    return {{key, saved}};
}

// None for one that can't be used.
SharedRoadPoint RoadNetwork::ReadPoint(const LooseValue& entry) {
    auto values = Extensions::Cast<JsonArray>(entry);
    if (values.Count() < 3) {
        Log::Error("Error when deserializting the road. Point doesn't have 3 values: " + values.ToJson());
        return nullptr;
    }
    Vector2 point(Extensions::Cast<float>(values[0]), Extensions::Cast<float>(values[1]));
    auto fits = [](float value) {
        using Int = std::numeric_limits<int>;
        return RoundChecked(value, Rounding::Zero, Int::min(), Int::max()).has_value();
    };
    if (!fits(point.x) || !fits(point.y)) {
        Log::Warning("A cell of a road lies nowhere: " + values.ToJson());
        return nullptr;
    }
    auto cell = std::make_shared<RoadPoint>(point, this);
    cell->IsCross = Extensions::Cast<bool>(values[2]);
    cell->NotDeleted = values.Count() > 3 && Extensions::Cast<bool>(values[3]);
    return cell;
}

void RoadNetwork::Deserialize(const JsonObject& data, const std::string& key) {
    EditModeOff();
    UnconfirmedPoints.clear();
    CurrentPoint = nullptr;
    // Of the town that was shown before.
    for (auto& [address, cell] : Points) DeleteTags(*cell);
    auto saved = JSONHelper::Get<JsonArray>(data, key);
    if (!saved) return Init(InitPoints);
    Points.clear();
    std::set<std::string> crossed;
    for (const LooseValue& entry : saved) {
        SharedRoadPoint cell = ReadPoint(entry);
        if (!cell) continue;
        // Those that can't be deleted are only the authored ones, but the player may have crossed them.
        if (!cell->NotDeleted) {
            AddPoint(cell);
        } else if (cell->IsCross) {
            crossed.insert(PointAddress(cell->Point));
        }
    }
    for (const RoadPoint& authored : InitPoints) {
        std::string address = PointAddress(authored.Point);
        SharedRoadPoint& cell = Points[address];
        if (!cell) {
            cell = std::make_shared<RoadPoint>(authored);
            cell->Road = this;
            if (crossed.contains(address)) cell->IsCross = true;
        }
        cell->Type = authored.Type;
        cell->NotDeleted = authored.NotDeleted;
    }
}
