#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Map/Road/RoadNetwork.h"

// The town's road, on which the cars drive. A cell is three cells of the grid wide.
class TheRoad : public RoadNetwork {
public:
    // Footpath cells that unpaid road cells have taken over.
    Cells PathInside;

    // None in a scene without one.
    static Ref<TheRoad> Instance() { return instance; }

    void OnWake() override;
    void Start() override;

    // ---- Cells ----
    // None for an empty road.
    static SharedRoadPoint GetNearestRoad(const Vector3& position);
    static SharedRoadPoint GetNearestRoad(const GraphNode* node);
    // The centre of the nearest cell, or the position itself.
    static Vector3 GetNearestRoadPoint(const Vector3& position);
    static Vector3 GetNearestRoadPoint(const GraphNode* node);
    // Cells with one neighbour.
    Cells EndPoints() const;
    void ReCalPointTypes() override;

    // ---- An edit ----
    void EditModeOff() override;
    void RefreshFlags() override;
    void ConfirmChanges(bool forced) override;
    void CancelChanges() override;
    Routine AutomaticBuild(std::optional<Nodes> avoided) override;
    Cells GetSortedByDistancePoints(const RoadPoint& cell) override;
    // From the rest of the road to the current cell.
    Cells GetRoadForPoint();

    // ---- Footpaths across it ----
    void CheckCross(const SharedRoadPoint& cell) override;
    void RefreshCrosses();

    // ---- Taking away ----
    // The run through the current cell.
    Routine Delete();
    void Delete(const Cells& cells);
    // All but the authored cells.
    void DeleteAll();

    // ---- The grid ----
    void SetTags(const RoadPoint& cell) override;
    void DeleteTags(const RoadPoint& cell) override;
    // Ground beside the road on which people wait.
    const Nodes& SidewalkNodes() const { return _sidewalkNodes; }
    void SetSidewalkNodes(Nodes nodes) { _sidewalkNodes = std::move(nodes); }
    void AddToSidewalk(GraphNode* node);

    // ---- Saves ----
    JsonObject Serialize(Player* player) const;
    void Deserialize(Player* player, const JsonObject& data);

private:
    void TakeOver(const SharedRoadPoint& cell);
    bool IsInside(const RoadPoint& cell, const RoadPoint& path) const;
    void KeepCrosses();

    inline static ::Instance<TheRoad> instance;
    // Cells that became crossings in the present edit.
    Cells newCrosses;
    Nodes _sidewalkNodes;
};
