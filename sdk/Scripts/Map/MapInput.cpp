#include <memory>

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/ProgressBubble.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

// What the map hangs onto the camera, which reads the fingers.

namespace {

constexpr const char* longPressGroup = "longpress";

// For one press: a ring that fills above the building, as long as the finger rests on it.
void ShowLongPress(SceneObject* pressed) {
    Ref<GameCamera> camera = GameCamera::instance();
    Ref<MapObject> object = pressed ? pressed->GetComponent<MapObject>() : nullptr;
    if (!object || !object->Draggable) {
        camera->onLongPressCharging = nullptr;
        camera->onLongPressBreak = nullptr;
        return;
    }
    auto bubble = std::make_shared<Ref<ProgressBubble>>();
    camera->onLongPressCharging = [object, bubble](SceneObject*, float progress) {
        if (!object || progress <= 0.2f) return;
        if (progress >= 1) return Bubbles::Hide(object->BubbleNode(), longPressGroup);
        if (!*bubble) {
            *bubble = Bubbles::BProgress(0);
            Bubbles::ShowCustom(object->BubbleNode(), longPressGroup, {*bubble});
        }
        if (*bubble) (*bubble)->Set((progress - 0.2f) * 1.25f);
    };
    camera->onLongPressBreak = [object, bubble] {
        if (*bubble && object) Bubbles::Hide(object->BubbleNode(), longPressGroup);
    };
}

}  // namespace

void Map::ListenToRelease() {
    GameCamera::instance()->onDragEnd.Add(this, &Map::onDragEnd);
}

void Map::SetCameraHooks() {
    Ref<GameCamera> camera = GameCamera::instance();
    // It may have gone first with its scene.
    if (!camera) return;
    camera->onLongPressStart = nullptr;
    camera->onLongPressCharging = nullptr;
    camera->onLongPressBreak = nullptr;
    switch (mode) {
        case MapControlMode::Normal:
            camera->onLongPressStart = ShowLongPress;
            camera->onEmptySpaceClick = HideHighlights;
            camera->onScroll = HideHighlights;
            break;
        case MapControlMode::Tutorial:
            camera->onEmptySpaceClick = nullptr;
            break;
        case MapControlMode::Drag:
            camera->onEmptySpaceClick = [] { instance()->OnEmptySpace(); };
            break;
    }
}

void Map::ListenToDrags() {
    Ref<GameCamera> camera = GameCamera::instance();
    camera->onTryObjectDrag.Add(this, &Map::OfferDrag);
    camera->onDragCellProgress.Add(this, &Map::OnCellProgress);
    camera->onDragEnd.Add(this, &Map::OnObjectDragEnd);
    GameCamera::OnClick.Add(this, &Map::OnMapClick);
}

void Map::StopListeningToDrags() {
    GameCamera::OnClick.Remove(this, &Map::OnMapClick);
    Ref<GameCamera> camera = GameCamera::instance();
    if (!camera) return;
    camera->onTryObjectDrag.Remove(this, &Map::OfferDrag);
    camera->onDragCellProgress.Remove(this, &Map::OnCellProgress);
    camera->onDragEnd.Remove(this, &Map::OnObjectDragEnd);
}

void Map::OfferDrag(Ref<SceneObject>& dragged) {
    if (SceneObject* own = OnTryObjectDrag(false)) dragged = own;
}

void Map::OnMapClick(SceneObject* clicked) {
    if (!clicked || GameCamera::IsRestricted(GameCamera::Restrictions::Clicks)) return;
    DeselectCurrentMapObject(clicked, true);
}

void Map::GiveToFinger(MapObject* object) {
    GameCamera::instance()->GrabMapObject(object);
}

// It hangs above its cells. A fence in the hand, or what is held beyond the land, has none that the camera
// would find.
bool Map::IsUnderFinger(const MapObject* object) const {
    Ref<GameCamera> camera = GameCamera::instance();
    Ray ray = camera->PointerRay();
    // The button that turns it may lie over it.
    SceneObject* front = camera->GetScreenPointCollider(ray);
    if (front && front->IsChildOf(object->BubbleNode())) return false;
    Bounds reach = object->BoundingBoxCeiled();
    reach.Include(reach.Max() + Vector3::Up());
    return reach.IntersectRay(ray) ||
           Extensions::Contains(camera->GetScreenPointObjects(), object->GetObject());
}
