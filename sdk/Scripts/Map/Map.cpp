#include "sdk/Scripts/Map/Map.h"

#include <optional>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Highlighting/CollisionHighlight.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Map/Road/RoadHighlight.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/User/Player.h"

// What the player's hand does on the map: select, lift, move, turn and put down. The grid is written in
// MapGrid.cpp, the camera is asked in MapInput.cpp.

void Map::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("minDragLevel", minDragLevel)("MapBorders", MapBorders);
}

void Map::OnWake() {
    current.TakeLatest(this);
    GUIManager::OnWindowClosed().Add(this, &Map::TimeoutDeselect);
    GUIManager::OnWindowOpened().Add(this, &Map::CancelDeselect);
    Player::OnBeforeLoad.Add(this, &Map::Reset);
    MapObject::OnRemove.Add(this, &Map::OnObjectGone);
}

void Map::Start() {
    ListenToRelease();
    StartRoutine(this, SetUpGrid());
}

Routine Map::SetUpGrid() {
    co_await NextFrame();
    InitNav();
    co_await NextFrame();
    isReady = true;
    NormalMode();
    ApplyTownUnitsToGrid();
}

void Map::Reset(Player* player, bool isFirstLoad) {
    if (isFirstLoad && player->IsCurrent()) return;
    DragCancel(false);
    // The town goes, and with it a drag whose end was refused. Its last save has the place where it began.
    dragInProgress = false;
    if (mode == MapControlMode::Drag) NormalMode();
    DeselectCurrentMapObject(nullptr);
    Clear();
}

// A drag is over when what was moved is gone, or the next cancel would send another building to its place.
void Map::OnObjectGone(MapObject* object) {
    if (object != currentMapObject) return;
    StopListeningToDrags();
    if (IsDragInProgress() && object->Data()) {
        // A building that is only shown anew stands where saves have it.
        object->Entity()->SetViewObjectPosition(origin.position);
        object->Data()->SetFlipped(origin.isFlipped, false);
        HoldSavedPlace(false);
    }
    currentMapObject = nullptr;
    if (mode == MapControlMode::Drag) DragFinalize();
}

// ---- Highlights ----

void Map::HideHighlights() {
    SelectionHighlight::Hide();
    RoadHighlight::Hide();
}

void Map::TimeoutDeselect(WindowBase*) {
    if (deselectRoutine.IsRunning() || GUIManager::AnyWindowsOpened(true, false)) return;
    deselectRoutine = StartRoutine(this, Deselection());
}

Routine Map::Deselection() {
    co_await NextFrame();
    HideHighlights();
}

void Map::ShowBubble() {
    CollisionHighlight* highlight = CollisionHighlight::instance();
    PathGrid::Graph* graph = PathGrid::Active();
    if (mode != MapControlMode::Drag || !highlight || !currentMapObject || !graph) return;
    // Half over the beach, too, where the grid ends, the player must see why it can't stand.
    GraphNode beyond;
    beyond.SetWalkable(false);
    Nodes cells;
    Vector3 corner = currentMapObject->BoundingBoxCeiled().Min() + Vector3(0.5f, 0, 0.5f);
    for (int x = 0; x < int(currentMapObject->MapSize().x); ++x) {
        for (int z = 0; z < int(currentMapObject->MapSize().z); ++z) {
            GraphNode* cell = graph->At(corner + Vector3(float(x), 0, float(z)));
            cells.push_back(cell ? cell : &beyond);
        }
    }
    highlight->ShowCollisions(currentMapObject, cells, false);
}

// ---- Modes ----

bool Map::IsDragAvailable() {
    return current && Player::Current()->level() >= current->minDragLevel;
}

MapObject* Map::CurrenltyDragged() const {
    return mode == MapControlMode::Drag ? currentMapObject.Get() : nullptr;
}

void Map::NormalMode() {
    MapControlMode before = std::exchange(mode, MapControlMode::Normal);
    DragAccept(false);
    if (IsDragInProgress()) {
        // It was refused, so the building stays in the player's hand.
        mode = before;
        return;
    }
    MapObject::onMapObjectSelect = [](MapObject*) { return true; };
    MapObject::onMapObjectLongPress = [](MapObject* object) {
        instance()->DragMode();
        instance()->SelectMapObject(object);
        return true;
    };
    SetCameraHooks();
}

void Map::TutorialMode() {
    mode = MapControlMode::Tutorial;
    MapObject::onMapObjectSelect = [](MapObject*) { return true; };
    MapObject::onMapObjectLongPress = [](MapObject*) { return true; };
    SetCameraHooks();
}

void Map::DragMode(Action onDragConfirm, Action onDragCancel) {
    mode = MapControlMode::Drag;
    onConfirm = std::move(onDragConfirm);
    onCancel = std::move(onDragCancel);
    ShowBubble();
    MapObject::onMapObjectSelect = [](MapObject* object) {
        if (!instance()->HoldsNew()) instance()->SelectMapObject(object);
        return false;
    };
    MapObject::onMapObjectLongPress = [](MapObject*) { return false; };
    SetCameraHooks();
}

void Map::OnEmptySpace() {
    if (HoldsNew()) return;
    NormalMode();
    if (!IsDragInProgress()) DeselectCurrentMapObject(nullptr);
}

// What is new isn't bought by a tap beside it.
bool Map::HoldsNew() {
    return IsDragInProgress() && onConfirm;
}

// ---- Selection ----

void Map::SelectMapObject(MapObject* object) {
    if (currentMapObject) DeselectCurrentMapObject(nullptr, true);
    onObjectSelect(object);
    if (object->Draggable) ListenToDrags();
    currentMapObject = object;
    ShowBubble();
}

void Map::DeselectCurrentMapObject(const SceneObject* target, bool forced) {
    if (!currentMapObject || (target && target->IsChildOf(currentMapObject->GetObject()))) return;
    if (!DragAccept(forced) || IsDragInProgress()) return;
    // Putting it down may have ended the selection already.
    Ref<MapObject> object = currentMapObject;
    if (!object) return;
    object->Deselect();
    onObjectDeselect(object);
    StopListeningToDrags();
    currentMapObject = nullptr;
}

// ---- A drag begins ----

void Map::StartDrag(MapObject* object, Action onDragConfirm, Action onDragCancel) {
    if (object != currentMapObject || IsDragInProgress()) DeselectCurrentMapObject(nullptr, true);
    DragMode(std::move(onDragConfirm), std::move(onDragCancel));
    SelectMapObject(object);
    SwitchDrag(object);
}

void Map::SwitchDrag(MapObject* object) {
    if (mode != MapControlMode::Drag) return StartDrag(object);
    SnapToNavGrid(object);
    OnTryObjectDrag(true);
    GiveToFinger(object);
    object->Select();
}

SceneObject* Map::OnTryObjectDrag(bool noRaycast) {
    if (!currentMapObject || mode != MapControlMode::Drag) return nullptr;
    SceneObject* object = currentMapObject->GetObject();
    if (Player::Active() != Player::Current()) return object;
    // Where it wasn't allowed to stand it isn't written yet, and nobody would find it under the finger.
    currentMapObject->ApplyToMap();
    if (!noRaycast && !IsUnderFinger(currentMapObject)) return nullptr;
    if (!IsDragInProgress()) {
        origin = lastAllowed = PlaceOf(currentMapObject);
        dragInProgress = true;
        HoldSavedPlace(true);
        OpenPlacing();
    }
    OnObjectDragProgress();
    return object;
}

bool Map::IsDragInProgress() {
    if (!currentMapObject) dragInProgress = false;
    return dragInProgress;
}

Map::Place Map::PlaceOf(const MapObject* object) const {
    return {object->GetObject()->Position(), object->IsFlipped()};
}

void Map::PutBack(const Place& place) {
    // First, for turning it also moves it.
    if (currentMapObject->Data()) currentMapObject->Data()->SetFlipped(place.isFlipped, false);
    currentMapObject->GetObject()->SetPosition(place.position);
}

void Map::HoldSavedPlace(bool isHeld) {
    if (!currentMapObject->Data()) return;
    currentMapObject->Entity()->HoldSavedPosition(isHeld);
    currentMapObject->Data()->HoldSavedFlip(isHeld);
}

bool Map::OnObjectDragProgress() {
    if (!currentMapObject) return false;
    ShowBubble();
    allow = AreFree(currentMapObject, GetNodes(currentMapObject->BoundingBoxCeiled()));
    Ref<SoaringText> message = SoaringText::instance();
    if (!allow) {
        Vector3 place = currentMapObject->GetObject()->Position();
        // An animal finds its way home from anywhere.
        bool canStay = currentMapObject->Entity()->IsPlaceSuitable(allow) || FindLanding(place);
        if (canStay && CollisionHighlight::instance())
            CollisionHighlight::instance()->ShowLanding(currentMapObject, place);
        if (message && canStay) message->Hide();
        if (message && !canStay) message->Init(Language::Get("DragNotAllowed"));
        SelectionHighlight::Hide();
        return false;
    }
    lastAllowed = PlaceOf(currentMapObject);
    if (currentMapObject->IsPlacing(EntityCategory::Fence)) {
        ShowFencePlot();
    } else {
        currentMapObject->ApplyToMap();
    }
    if (message) message->Hide();
    return true;
}

bool Map::FindLanding(Vector3& place) const {
    return !currentMapObject->Entity()->IsPlaceSuitable(allow) &&
           FindFreeSpace(currentMapObject, currentMapObject->GetObject()->Position(), place);
}

bool Map::MoveToLanding() {
    Vector3 place;
    bool isBeside = currentMapObject && FindLanding(place);
    if (isBeside) currentMapObject->GetObject()->SetPosition(place);
    return isBeside;
}

// The ground of the house that the fence will surround.
void Map::ShowFencePlot() {
    const MapObject* house = GetNodes(currentMapObject->BoundingBoxCeiled()).front()->GetHouse();
    if (!house) return;
    SelectionHighlight::ShowHighlight(house->GetObject()->Position(),
                                      {house->MapSize().x + 2, house->MapSize().z + 2});
}

// ---- The finger lets go ----

void Map::onDragEnd() {
    if (mode != MapControlMode::Drag || !currentMapObject) return;
    // The player sees where it will be before he says yes, and whoever follows it goes there.
    if (MoveToLanding()) OnObjectDragProgress();
    bool showConfirm = true;
    BeforeDragEnd(showConfirm);
    RebuildFences();
    if (showConfirm) {
        ShowConfirm();
    } else {
        DeselectCurrentMapObject(nullptr);
    }
}

// The object's own follows it, and its neighbours' give way to it.
void Map::RebuildFences() {
    if (auto fences = HouseFenceBuilder::Instance()) fences->ReBuild(-1);
}

// A purchase has opened the window itself, with its price. Roads need none, and what comes out of the storage
// only where it can't stand.
void Map::OpenPlacing() {
    EntityBase* entity = currentMapObject->Entity();
    bool isNew = currentMapObject->IsOf(EntityCategory::Road) || entity->EntityData() != entity->PlacedData();
    auto* window = GUIManager::GetWindow<UIConfirmBuyEntity>();
    if (window && !isNew) window->Open(entity);
}

void Map::ShowConfirm() {
    if (!currentMapObject) return;
    if (currentMapObject->IsOf(EntityCategory::Road)) {
        DragAccept(false);
        return;
    }
    // It may have been closed meanwhile, and what comes out of the storage needs it now.
    if (auto* window = GUIManager::GetWindow<UIConfirmBuyEntity>()) window->Open(currentMapObject->Entity());
    // A field looks the same when it is turned, and the button would hide the one beside it.
    if (!currentMapObject->IsOf(EntityCategory::Farm))
        Bubbles::ShowConfirm(currentMapObject->BubbleNode(), [] { instance()->DoFlip(); });
}

bool Map::DragAccept(bool forced) {
    if (!IsDragInProgress()) return true;
    bool isAllowed = true;
    allow = MoveToLanding() || currentMapObject->Entity()->IsPlaceSuitable(allow);
    if (!allow) {
        BeforeDragCancel(isAllowed, true);
        bool staysInHand = !isAllowed && !forced;
        if (staysInHand) {
            ShowConfirm();
        } else {
            Place begin = std::exchange(origin, lastAllowed);
            if (!DragCancel(forced)) origin = begin;
        }
        // Also when it has been hanging there for a while.
        if (Ref<SoaringText> message = SoaringText::instance())
            message->Init(Language::Get("DragNotAllowed"));
        return !staysInHand;
    }
    BeforeDragConfirm(isAllowed);
    if (!isAllowed && !forced) return false;
    // Whoever hears of it may start another drag.
    Action confirm = std::exchange(onConfirm, nullptr);
    onCancel = nullptr;
    DragFinalize();
    if (confirm) confirm();
    return true;
}

bool Map::DragCancel(bool forced) {
    if (!IsDragInProgress()) return true;
    bool isAllowed = true;
    BeforeDragCancel(isAllowed, false);
    if (!isAllowed && !forced) return false;
    Action cancel = std::exchange(onCancel, nullptr);
    onConfirm = nullptr;
    // A handler may have taken the object away.
    if (currentMapObject) PutBack(origin);
    DragFinalize();
    if (cancel) cancel();
    return true;
}

void Map::DragFinalize() {
    if (CollisionHighlight::instance()) CollisionHighlight::instance()->HideCollisions();
    if (SoaringText::instance()) SoaringText::instance()->Hide();
    Ref<MapObject> object = currentMapObject;
    if (object) {
        Bubbles::HideConfirm(object->BubbleNode());
        // One that is given up may be over others, whose ground it must leave alone.
        object->ApplyToMap();
        RebuildFences();
        HoldSavedPlace(false);
    }
    dragInProgress = false;
    if (mode == MapControlMode::Drag) {
        NormalMode();
        DeselectCurrentMapObject(nullptr);
    }
    // What was put down is paid for and built after this.
    Extensions::Tell(OnDragFinalize, object.Get());
}

void Map::DoFlip() {
    if (!currentMapObject || !currentMapObject->Data()) return;
    currentMapObject->Data()->SetIsFlipped(!currentMapObject->Data()->IsFlipped());
    if (auto* window = GUIManager::GetWindow<UIConfirmBuyEntity>()) window->OnTurned();
}

void Map::HideBonusBubble(const std::vector<SceneObject*>& anchors) {
    for (SceneObject* anchor : anchors) Bubbles::Hide(anchor, "bonus");
}
