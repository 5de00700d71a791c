#include <algorithm>

#include "engine/base/Maths.h"
#include "engine/base/Time.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/View.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"

// Moving something over the map with a finger.
namespace {

constexpr const char* dragRoutine = "ObjectDragRoutine";
constexpr float edge = 0.1f;
constexpr float edgeSpeed = 5;

}  // namespace

void GameCamera::GrabMapObject(MapObject* object) {
    if (object) GrabMapObject(object->GetObject());
}

void GameCamera::GrabMapObject(SceneObject* object) {
    // The next press begins in front again, where the button that turns it is.
    prevTarget = nullptr;
    Ref<SceneObject> dragged = object;
    onTryObjectDrag(dragged);
    StartRoutine(this, ObjectDragRoutine(dragged), dragRoutine);
}

Routine GameCamera::ObjectDragRoutine(Ref<SceneObject> dragged) {
    if (!dragged) co_return;
    Hooks::Guard("OnDragStart", this, [&] { OnDragStart(dragged); });
    if (!dragged) co_return;
    Ref<MapObject> mapObject = dragged->GetComponent<MapObject>();
    Vector3 grabOffset = dragged->Position() - GetGroundPlaneHit();
    Vector3 place = mapObject ? Map::SnapToNavGrid(mapObject.Get()) : Vector3();
    Vector3 size = mapObject ? mapObject->MapSize() : Vector3::One();
    double startTime = Time::Now();
    const Vector2 pressed = Pointer::Position();
    bool isResting = true;
    // Towards the camera's far side, so that the finger doesn't cover the object.
    float away = -std::max(1.0f, 2.5f - (size.x + size.z) * 0.125f);
    // It may be put down or back while the finger still rests on the glass, and must stay there.
    auto isHeld = [&] { return mapObject && Map::instance()->CurrenltyDragged() == mapObject; };
    // Other fingers may come and go.
    const int finger = Pointer::FirstFinger();
    while (finger >= 0 && Pointer::FirstFinger() == finger && isHeld()) {
        // Who only rests on it, perhaps to turn it afterwards, leaves it where it stands.
        isResting = isResting && (Pointer::Position() - pressed).SquaredLength() <= View::DotsPerInch();
        if (isResting) startTime = Time::Now();
        float eased = Maths::ClampToOne(float(Time::Now() - startTime) / offsetTime);
        Vector3 shown = Vector3(away, 0, away) * (1 - 0.85f * (1 - _zoom));
        Vector3 offset = grabOffset + (shown - grabOffset) * eased;
        Vector3 wanted = Map::SnapToNavGrid(GetGroundPlaneHit() + offset, size);
        if (wanted != place) {
            place = wanted;
            mapObject->GetObject()->SetPosition(place);
            Hooks::Guard("onDragCellProgress", this, [this] { onDragCellProgress(); });
        }
        ScrollAtEdges();
        co_await NextFrame();
    }
    isLeftOver = !Pointer::Fingers().empty();
    onDragEnd();
}

void GameCamera::ScrollAtEdges() {
    Vector2 pointer = Pointer::Position();
    float x = pointer.x / View::Size().x, y = pointer.y / View::Size().y;
    float step = Time::Delta() * edgeSpeed;
    Vector3 ahead = GetObject()->Rotation() * Vector3::Forward();
    ahead.y = 0;
    Vector3 right = GetObject()->Rotation() * Vector3::Right();
    if (y > 1 - edge) Scroll(ahead * step);
    if (y < edge) Scroll(ahead * -step);
    if (x > 1 - edge) Scroll(right * step);
    if (x < edge) Scroll(right * -step);
}

void GameCamera::StartDragOverObserving(Component* owner, SceneObject* object,
                                        std::function<void()> callback) {
    StartRoutine(owner, DragHandlerRoutine(object, std::move(callback)));
}

Routine GameCamera::DragHandlerRoutine(Ref<SceneObject> object, std::function<void()> callback) {
    while (!Pointer::Fingers().empty() && current) {
        if (object && current->GetScreenPointObject(0) == object) {
            callback();
            co_return;
        }
        co_await NextFrame();
    }
}
