#pragma once

#include <optional>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/Road/RoadBase.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class BubbleGroup;
class EntityBuildData;
class RoadFlagBase;
class WindowBase;

// A network that the player lays: the road or the footpaths. New cells belong to an edit, which lasts while
// its window is open. Until they are paid they are drawn, but neither saved nor known to the grid.
class RoadNetwork : public RoadBase {
public:
    using Nodes = Map::Nodes;

    // The question before cells are taken away.
    static constexpr const char* DeleteRoadTag = "delete_road";

    // Where the player's finger may begin to paint.
    std::vector<Ref<RoadFlagBase>> Flags;
    // Its first bubble takes the selected cells away.
    Ref<BubbleGroup> DeleteButton;
    // Cells of the present edit.
    Cells UnconfirmedPoints;
    // Where editing, selection and automatic building start.
    SharedRoadPoint CurrentPoint;
    // The pack of the road builder with which the edit began; the builder itself is gone by then.
    const EntityBuildData* RoadBuilder = nullptr;

    void Fields(FieldVisitor& fields) override;

    // ---- An edit ----
    // Of any network.
    static bool EditMode();
    // With the run that joins it to the network.
    void AddPoint(const Vector3& position);
    void AddPoint(const SharedRoadPoint& cell, bool automaticBuild);
    using RoadBase::AddPoint;
    void MapClickEdit(Vector2 screenPoint);
    virtual void EditModeOn();
    virtual void EditModeOff();
    virtual void RefreshFlags() = 0;
    SharedItem GetPrice() const;
    // Unless forced, the player pays first.
    virtual void ConfirmChanges(bool forced);
    virtual void CancelChanges();

    // ---- Runs to the rest of the network ----
    // None are avoided when the player edits it.
    virtual Routine AutomaticBuild(std::optional<Nodes> avoided) = 0;
    // Cells at which a run may end.
    virtual Cells GetSortedByDistancePoints(const RoadPoint& cell) = 0;
    // What the new cell does to the other network.
    virtual void CheckCross(const SharedRoadPoint& cell) = 0;

    // ---- Selection ----
    // None where no cell lies.
    SharedRoadPoint GetRoadPoint(const Vector3& position);
    // What lies under the pointer.
    void SelectRoadPart();
    // The straight run through the cell that can be taken away with it.
    Cells GetLine(const SharedRoadPoint& cell);
    void PreClick();

    // ---- The grid ----
    virtual void SetTags(const RoadPoint& cell) = 0;
    virtual void DeleteTags(const RoadPoint& cell) = 0;
    // A cell comes once for each of the nodes on which it lies.
    Cells FindRoadInNodes(const Nodes& nodes) const;
    // Those that lie on the same ground as the cell.
    Cells FindOn(const RoadPoint& cell) const;

    // ---- Saves ----
    // What is saved at any time.
    virtual Cells ConfirmedPoints() const;

protected:
    static JsonObject Serialize(const std::vector<RoadPoint>& cells, const std::string& key);
    void Deserialize(const JsonObject& data, const std::string& key);
    static bool LiesOn(const RoadPoint& cell, const Cells& others);
    // Inside of a map area.
    static bool IsOnLand(const RoadPoint& cell);
    // The nearest first.
    static void SortByDistance(Cells& cells, const RoadPoint& from);

    // Whether the finger may paint there.
    virtual bool MayPaint(const RoadPoint&) const { return true; }
    virtual int BillableCount() const { return int(UnconfirmedPoints.size()); }
    // Adds those to the edit that aren't there yet.
    void Lay(const Cells& cells);
    // False when the player hasn't paid, or not yet.
    bool Pay();
    static void RebuildFences();

    static constexpr const char* building = "AutomaticBuild";

private:
    void OnWindowClosed(WindowBase* window);
    void AddLine(Cells& line, const RoadPoint& from, Vector2 step, Vector2 side);
    SharedRoadPoint ReadPoint(const LooseValue& entry);

    // Confirming lasts until the player has paid.
    enum class Stage { None, Open, Confirming };

    Stage stage = Stage::None;
};
