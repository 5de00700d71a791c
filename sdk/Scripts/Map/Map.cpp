#include "sdk/Scripts/Map/Map.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Highlighting/CollisionHighlight.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/MapObject.h"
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
    if (mode == MapControlMode::Drag) DragFinalize(false);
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
    if (mode != MapControlMode::Drag || !highlight || !currentMapObject) return;
    highlight->ShowCollisions(currentMapObject, GetNodes(currentMapObject->BoundingBoxCeiled()), false);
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
        instance()->SelectMapObject(object);
        return false;
    };
    MapObject::onMapObjectLongPress = [](MapObject*) { return false; };
    SetCameraHooks();
}

void Map::OnEmptySpace() {
    NormalMode();
    if (!IsDragInProgress()) DeselectCurrentMapObject(nullptr);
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
    if (!allow) {
        SoaringText::Say(Language::Get("DragNotAllowed"));
        SelectionHighlight::Hide();
        return false;
    }
    lastAllowed = PlaceOf(currentMapObject);
    if (currentMapObject->IsPlacing(EntityCategory::Fence)) {
        ShowFencePlot();
    } else {
        currentMapObject->ApplyToMap();
    }
    if (SoaringText::instance()) SoaringText::instance()->Hide();
    return true;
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
    bool showConfirm = true;
    BeforeDragEnd(showConfirm);
    if (currentMapObject) RebuildFences(currentMapObject->Entity()->ID());
    if (showConfirm) return ShowConfirm();
    DeselectCurrentMapObject(nullptr);
    // Where there is no room it stays in the hand, and must be easy to give up.
    if (IsDragInProgress()) OpenPlacing();
}

void Map::RebuildFences(int house) {
    if (auto fences = HouseFenceBuilder::Instance()) fences->ReBuild(house);
}

void Map::OpenPlacing() {
    if (auto* window = GUIManager::GetWindow<UIConfirmBuyEntity>()) window->Open(currentMapObject->Entity());
}

void Map::ShowConfirm() {
    if (!currentMapObject) return;
    if (currentMapObject->IsOf(EntityCategory::Road)) {
        DragAccept(false);
        return;
    }
    const EntityBase* entity = currentMapObject->Entity();
    // A purchase has opened the window itself, with its price, and what comes out of the storage needs none.
    if (entity->EntityData() == entity->PlacedData()) OpenPlacing();
    Bubbles::ShowConfirm(currentMapObject->BubbleNode(), [] { instance()->DoFlip(); });
}

bool Map::DragAccept(bool forced) {
    if (!IsDragInProgress()) return true;
    allow = currentMapObject->Entity()->IsPlaceSuitable(allow);
    bool isAllowed = true;
    if (!allow) {
        Vector3 place;
        allow = FindFreeSpace(currentMapObject, currentMapObject->GetObject()->Position(), place);
        if (allow) currentMapObject->GetObject()->SetPosition(place);
    }
    if (!allow) {
        BeforeDragCancel(isAllowed, true);
        if (!isAllowed && !forced) {
            // Also when it has been hanging there for a while.
            SoaringText::Say(Language::Get("DragNotAllowed"));
            ShowConfirm();
            return false;
        }
        Place begin = std::exchange(origin, lastAllowed);
        if (!DragCancel(forced)) origin = begin;
        return true;
    }
    BeforeDragConfirm(isAllowed);
    if (!isAllowed && !forced) return false;
    // Whoever hears of it may start another drag.
    Action confirm = std::exchange(onConfirm, nullptr);
    onCancel = nullptr;
    DragFinalize(true);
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
    DragFinalize(false);
    if (cancel) cancel();
    return true;
}

void Map::DragFinalize(bool isPlaced) {
    if (CollisionHighlight::instance()) CollisionHighlight::instance()->HideCollisions();
    if (SoaringText::instance()) SoaringText::instance()->Hide();
    Ref<MapObject> object = currentMapObject;
    if (object) {
        Bubbles::HideConfirm(object->BubbleNode());
        // One that is given up may be over others, whose ground it must leave alone.
        if (!object->IsPlacing(EntityCategory::Fence))
            ApplyNavArea(object->BoundingBoxCeiled(), object, isPlaced);
        // Its own follows it, and its neighbours' give way once it is put down.
        RebuildFences(isPlaced ? -1 : object->Entity()->ID());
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
}

void Map::HideBonusBubble(const std::vector<SceneObject*>& anchors) {
    for (SceneObject* anchor : anchors) Bubbles::Hide(anchor, "bonus");
}
