#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/View.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/Colliders.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Map/MapSimple.h"

// What lies under a point of the screen.
namespace {

constexpr int mostStacked = 101;

// A point behind the ray's start counts too; a ray beside the ground gives its start.
Vector3 GroundPoint(const Ray& ray) {
    float approach = ray.direction.y;
    return std::abs(approach) < 1e-6f ? ray.origin : ray.At(-ray.origin.y / approach);
}

Vector3 Flat(Vector3 point) {
    point.y = 0;
    return point;
}

SceneObject* ObjectOf(IMapObject* object) {
    return object ? object->GetSceneObject() : nullptr;
}

SceneObject* ObjectOf(BoxCollider* hit) {
    return hit->GetObject();
}

bool IsDrawnAt(const SceneObject* object, const Ray& ray) {
    return std::ranges::any_of(
        object->GetComponentsInChildren<SpriteRenderer>(),
        [&](const SpriteRenderer* part) { return part->IsRunning() && part->IsMetBy(ray); });
}

// What one can touch is larger than its picture, and beside that one sees what is behind: of several the
// first that is drawn there, if any is.
template <class T>
SceneObject* FirstSeen(const std::vector<T*>& found, const Ray& ray) {
    auto seen = std::ranges::find_if(found, [&](T* one) { return IsDrawnAt(ObjectOf(one), ray); });
    if (seen != found.end()) return ObjectOf(*seen);
    return found.empty() ? nullptr : ObjectOf(found.front());
}

}  // namespace

Ray GameCamera::PointerRay() const {
    return ownCamera->ScreenRay(Pointer::Position());
}

SceneObject* GameCamera::GetScreenPointCollider(const Ray& ray) const {
    auto touch = [&ray](float reach, int layers) {
        return FirstSeen(Colliders::RaycastAll(ray, reach, layers), ray);
    };
    SceneObject* find = touch(nearReach, LayersManager::clicker);
    SceneObject* hit = touch(farReach, LayersManager::clickable | LayersManager::area);
    // Beside their pictures one sees the building behind.
    SceneObject* behind = find && !IsDrawnAt(find, ray) ? GetScreenPointMapObject(ray, 0) : nullptr;
    if (behind && IsDrawnAt(behind, ray)) find = nullptr;
    // Mushrooms and butterflies come first, but bubbles hang before everything.
    bool isBubble = hit && hit->GetComponent<Bubble>() && IsDrawnAt(hit, ray);
    return find && !isBubble ? find : hit;
}

SceneObject* GameCamera::GetScreenPointMapObject(const Ray& ray, int depth) const {
    Ref<MapSimple> grid = MapSimple::instance();
    SceneObject* found = grid ? FirstSeen(grid->GetObjects(GroundPoint(ray), depth), ray) : nullptr;
    // Behind the first one only what is drawn there counts.
    return depth > 0 && found && !IsDrawnAt(found, ray) ? nullptr : found;
}

SceneObject* GameCamera::GetScreenPointObject(const Ray& ray, int depth) const {
    SceneObject* hit = GetScreenPointCollider(ray);
    return hit ? hit : GetScreenPointMapObject(ray, depth);
}

GameCamera::Objects GameCamera::GetScreenPointObjects(const Ray& ray, int depth) const {
    Objects found;
    for (BoxCollider* hit : Colliders::RaycastAll(ray, nearReach, LayersManager::clickable)) {
        found.emplace_back(hit->GetObject());
    }
    if (Ref<MapSimple> grid = MapSimple::instance()) {
        for (IMapObject* object : grid->GetObjects(GroundPoint(ray), depth))
            found.emplace_back(ObjectOf(object));
    }
    return found;
}

bool GameCamera::PointRayContainsObject(const SceneObject* object) const {
    return std::ranges::any_of(Colliders::RaycastAll(PointerRay(), nearReach, LayersManager::clickable),
                               [object](BoxCollider* hit) { return hit->GetObject() == object; });
}

SceneObject* GameCamera::GetScreenPointObjectAuto() {
    Ray ray = PointerRay();
    SceneObject* collider = GetScreenPointCollider(ray);
    if (collider) {
        currentDepth = 0;
        if (collider != prevTarget) return prevTarget = collider;
        prevTarget = nullptr;
    }
    SceneObject* found = nullptr;
    for (int tries = 0; tries < mostStacked; ++tries, ++currentDepth) {
        found = GetScreenPointMapObject(ray, currentDepth);
        if (!found) {
            currentDepth = 0;
            prevTarget = GetScreenPointObject(ray, 0);
            return prevTarget ? prevTarget.Get() : collider;
        }
        if (found != prevTarget) return prevTarget = found;
    }
    Log::Error("Infinite loop detected...");
    return found;
}

// ---- The ground ----

Vector3 GameCamera::GetGroundPlaneHit() const {
    return GroundPoint(PointerRay());
}

Vector3 GameCamera::GetGroundPoint() {
    Ref<Camera> camera = CameraActive();
    return camera ? GroundPoint(camera->ScreenRay(Pointer::Position())) : Vector3();
}

Vector3 GameCamera::ScreenPointToNavCoord(Vector2 screenPoint, const Camera* other) const {
    return Flat(GroundPoint((other ? other : ownCamera.Get())->ScreenRay(screenPoint)));
}

Vector3 GameCamera::PointViewport2World(Vector2 viewportPoint, const Camera* other) {
    return current->ScreenPointToNavCoord(Vector2::Scale(viewportPoint, View::Size()), other);
}

Vector3 GameCamera::GetPivot() const {
    return GroundPoint(ownCamera->ScreenRay(View::Size() / 2));
}

bool GameCamera::ScreenContainsPoint(const Vector3& point) {
    Vector3 place = current->ownCamera->WorldToScreen(point);
    return place.x >= 0 && place.y >= 0 && place.x < View::Size().x && place.y < View::Size().y;
}

// ---- The nearest ----

SceneObject* GameCamera::FindNearest(const Objects& objects) const {
    Vector3 pivot = GetPivot();
    SceneObject* nearest = nullptr;
    for (const Ref<SceneObject>& object : objects) {
        if (!object) continue;
        if (!nearest ||
            (object->Position() - pivot).SquaredLength() < (nearest->Position() - pivot).SquaredLength())
            nearest = object;
    }
    return nearest;
}

EntityBase* GameCamera::FindNearestEntity(const std::vector<EntityBase*>& entities) const {
    Vector3 pivot = GetPivot();
    auto nearest = std::ranges::min_element(entities, {}, [&](const EntityBase* entity) {
        return (entity->ViewObjectWorldPosition() - pivot).SquaredLength();
    });
    return nearest == entities.end() ? nullptr : *nearest;
}

void GameCamera::SortByDistance(std::vector<EntityBase*>& entities) {
    SortByDistance(entities, PointCamera());
}

void GameCamera::SortByDistance(std::vector<EntityBase*>& entities, const Vector3& centre) {
    std::ranges::stable_sort(entities, {}, [&](const EntityBase* entity) {
        return (entity->ViewObjectPosition() - centre).SquaredLength();
    });
}
