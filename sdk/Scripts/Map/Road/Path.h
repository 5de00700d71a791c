#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Map/Road/RoadNetwork.h"

// The town's footpaths. A cell is one cell of the grid.
class Path : public RoadNetwork {
public:
    // Road cells that unpaid footpath cells have made a crossing.
    Cells RoadCrossPoints;

    // None in a scene without one.
    static Ref<Path> Instance() { return instance; }

    void OnWake() override;
    void Start() override;

    // ---- Cells ----
    void ReCalPointTypes() override;

    // ---- An edit ----
    void RefreshFlags() override;
    void ConfirmChanges(bool forced) override;
    void CancelChanges() override;
    // To the nearest footpath or road. With nodes to avoid it belongs to the building that stands there, and
    // is free.
    Routine AutomaticBuild(std::optional<Nodes> avoided) override;
    Cells GetSortedByDistancePoints(const RoadPoint& cell) override;
    void CheckCross(const SharedRoadPoint& cell) override;
    // Joins the entrance of a new building to the footpaths.
    Routine BuildPathForHouse(Nodes building, Vector3 entrance);

    // ---- Taking away ----
    void MapClick(SceneObject* tapped);
    // The run through the current cell.
    Routine Delete();
    void Delete(const Cells& cells);
    // The grid keeps its tags, for a road that lies there now.
    void Delete(const Cells& cells, bool rebuild);
    // All but the authored cells.
    void DeleteAll();

    // ---- The grid ----
    void SetTags(const RoadPoint& cell) override;
    void DeleteTags(const RoadPoint& cell) override;

    // ---- Saves ----
    Cells ConfirmedPoints() const override;
    JsonObject Serialize(Player* player) const;
    void Deserialize(Player* player, const JsonObject& data);

protected:
    bool MayPaint(const RoadPoint& cell) const override;
    // What lies on the road is free.
    int BillableCount() const override;

private:
    Routine BuildFrom(SharedRoadPoint start, std::optional<Nodes> avoided);
    void OnAfterPathFind(const Cells& run, bool isEdit);
    Cells MakeCrossing(const SharedRoadPoint& cell);

    inline static ::Instance<Path> instance;
};
