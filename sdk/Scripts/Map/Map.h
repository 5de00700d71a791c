#pragma once

#include <functional>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class BoxCollider;
class GraphNode;
class MapObject;
class Player;
class WindowBase;

// The town's ground with what stands on it, and the player's hand there: which object is selected, and how a
// building is lifted, moved, turned and put down.
class Map : public Component {
public:
    using Action = std::function<void()>;
    using Nodes = std::vector<GraphNode*>;
    enum class MapControlMode { Normal, Tutorial, Drag };

    // Centre, width, depth and angle of the ground that the player may see.
    inline static Static<Event<Vector3, int, int, float>> onGridUpdate;
    // An object is about to be written onto the grid.
    inline static Static<Event<MapObject*>> OnApplyNavArea;

    // ---- Hooks of a drag. Each handler may clear the flag, which is true at first ----
    inline static Static<Event<bool&>> BeforeDragConfirm;
    // The second flag says that no place was found for it.
    inline static Static<Event<bool&, bool>> BeforeDragCancel;
    // Whether the player is asked to confirm the place.
    inline static Static<Event<bool&>> BeforeDragEnd;
    // The finger has let go; with none when that also ended the selection.
    inline static Static<Event<MapObject*>> OnDragEnd;
    inline static Static<Event<MapObject*>> OnDragFinalize;
    Event<MapObject*> onObjectSelect;
    Event<MapObject*> onObjectDeselect;

    // From which level buildings may be moved.
    int minDragLevel = 4;
    // The ground that may be seen; without it all around the grid.
    Ref<BoxCollider> MapBorders;

    static Ref<Map> instance() { return current; }
    // Every object stands on the grid; until then nobody looks for a way.
    static bool a() { return current && current->isReady; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

    // ---- The grid ----
    static GraphNode* GetNode(int x, int z);
    // Those whose centres lie in the box, by x, then z.
    static Nodes GetNodes(const Bounds& box);
    // Nobody stands anywhere.
    static void Clear();
    // Writes every object anew; only `exclude` doesn't take cells from others.
    static void ApplyTownUnitsToGrid(const MapObject* exclude = nullptr);
    // Writes the object, or nobody, onto the cells in the box: those that are free, or all with
    // `isOverriding`. What moves about is only written with `forceClear`.
    static void ApplyNavArea(Bounds box, MapObject* object, bool isOverriding, bool forceClear = false);
    // The ring of cells around the box.
    static Nodes GetSafetyNodes(const Bounds& box);
    // Whether the object may stand on the cell.
    static bool NodeIsAvailable(const MapObject* object, const GraphNode* node);
    // The same without asking for areas and ways.
    static bool NodeIsAvailableDefault(const MapObject* object, const GraphNode* node);
    static bool CheckFreeSpace(const MapObject* object, const Vector3& position);
    // The nearest place that is free, searched ring by ring; false when there is none.
    static bool FindFreeSpace(const MapObject* object, const Vector3& position, Vector3& result,
                              int radius = 0);
    // By something that stands before the point. Fences are low.
    static bool IsHidden(const Vector3& point);
    // ---- The point itself, or the nearest open land without a building or a road ----
    // For somebody who walks.
    static Vector3 FindFreeGround(const Vector3& point);
    // For something small that lies there: no building hides it, either.
    static Vector3 FindOpenGround(const Vector3& point);
    static Vector3 SnapToNavGrid(const Vector3& position, const Vector3& size);
    // Moves the object there.
    static Vector3 SnapToNavGrid(MapObject* object);
    // Takes the four corners out of a square list.
    static void CutCorners(Nodes& nodes);

    // ---- Selection ----
    virtual void SelectMapObject(MapObject* object);
    // Nothing happens when the target belongs to the selected object.
    virtual void DeselectCurrentMapObject(const SceneObject* target, bool forced = false);

    // ---- Moving a building ----
    void StartDrag(MapObject* object, Action onDragConfirm = {}, Action onDragCancel = {});
    // The object has turned while it is being moved.
    void SwitchDrag(MapObject* object);
    // False when it stays in the player's hand.
    bool DragAccept(bool forced = false);
    bool DragCancel(bool forced = false);
    // Whatever was selected to be moved stays where it is.
    void OnEmptySpace();
    void DoFlip();
    void NormalMode();
    void TutorialMode();
    void DragMode(Action onDragConfirm = {}, Action onDragCancel = {});
    MapControlMode currentMode() const { return mode; }
    MapObject* CurrenltyDragged() const;
    static bool IsDragging() { return current && current->mode == MapControlMode::Drag; }
    static bool IsDragAvailable();
    static void HideBonusBubble(const std::vector<SceneObject*>& anchors);

    // ---- What the camera calls ----
    // A finger begins to drag; the answer is what it takes along. Without the ray it needn't be on the
    // object.
    SceneObject* OnTryObjectDrag(bool noRaycast);
    // The dragged object has come to another cell; whether it may stand there.
    bool OnObjectDragProgress();
    // The finger has let go. The second one follows only while something is selected.
    void onDragEnd();
    void OnObjectDragEnd() { OnDragEnd(currentMapObject); }

private:
    struct Place {
        Vector3 position;
        bool isFlipped = false;
    };

    static bool AreFree(const MapObject* object, const Nodes& nodes);
    void InitNav();
    Routine SetUpGrid();
    void Reset(Player* player, bool isFirstLoad);
    void OnObjectGone(MapObject* object);
    void TimeoutDeselect(WindowBase*);
    void CancelDeselect(WindowBase*) { deselectRoutine.Stop(); }
    Routine Deselection();
    static void HideHighlights();

    // What the map hangs onto the camera.
    void ListenToRelease();
    void SetCameraHooks();
    void ListenToDrags();
    void StopListeningToDrags();
    void OfferDrag(Ref<SceneObject>& dragged);
    void OnCellProgress() { OnObjectDragProgress(); }
    void OnMapClick(SceneObject* clicked);
    void GiveToFinger(MapObject* object);
    bool IsUnderFinger(const MapObject* object) const;

    void OpenPlacing();
    void ShowConfirm();
    void ShowBubble();
    void DragFinalize(bool isPlaced);
    static void RebuildFences(int house);
    // Over as soon as what was moved is gone.
    bool IsDragInProgress();
    Place PlaceOf(const MapObject* object) const;
    void ShowFencePlot();
    void PutBack(const Place& place);
    // Saves keep the building where it stands now until it is let go.
    void HoldSavedPlace(bool isHeld);

    inline static Instance<Map> current;
    bool isReady = false;
    Bounds sceneBounds;

    Ref<MapObject> currentMapObject;
    MapControlMode mode = MapControlMode::Normal;
    Action onConfirm;
    Action onCancel;
    RoutineHandle deselectRoutine;
    // Where the drag began, and the last place where the object was allowed to stand.
    Place origin;
    Place lastAllowed;
    // The verdict on its present place.
    bool allow = false;
    bool dragInProgress = false;
};
