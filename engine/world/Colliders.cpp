#include "engine/world/Colliders.h"

#include <algorithm>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"

namespace {

std::vector<Ref<BoxCollider>>& Running() {
    static auto& running = *new std::vector<Ref<BoxCollider>>;
    return running;
}

// How far along the ray the box begins; below 0 when it is missed.
float Distance(const BoxCollider& collider, const Ray& ray, float limit) {
    const SceneObject* object = collider.GetObject();
    Vector3 scale = object->Scale();
    if (scale.x == 0 || scale.y == 0 || scale.z == 0) return -1;
    Vector3 origin = object->ToLocal(ray.origin);
    Vector3 end = object->ToLocal(ray.At(limit));
    std::optional<float> hit = Bounds(collider.center, collider.size).IntersectRay(Ray(origin, end - origin));
    // The local ray is stretched like its object.
    float length = (end - origin).Length();
    if (!hit || length == 0) return -1;
    float along = std::max(*hit, 0.0f) / length * limit;
    return along <= limit ? along : -1;
}

using Hit = std::pair<float, BoxCollider*>;

std::vector<Hit> FindHits(const Ray& ray, float distance, int layers) {
    std::vector<Hit> hits;
    for (const Ref<BoxCollider>& collider : Running()) {
        if (!collider || !collider->GetObject()->IsOnLayer(layers)) continue;
        float along = Distance(*collider, ray, distance);
        if (along >= 0) hits.emplace_back(along, collider.Get());
    }
    return hits;
}

}  // namespace

void Colliders::Add(BoxCollider* collider) {
    Running().emplace_back(collider);
}

void Colliders::Remove(BoxCollider* collider) {
    std::vector<Ref<BoxCollider>>& running = Running();
    auto place = std::find(running.begin(), running.end(), collider);
    if (place == running.end()) return;
    std::swap(*place, running.back());
    running.pop_back();
}

BoxCollider* Colliders::Raycast(const Ray& ray, float distance, int layers) {
    std::vector<Hit> hits = FindHits(ray, distance, layers);
    auto nearest = std::ranges::min_element(hits, {}, &Hit::first);
    return nearest == hits.end() ? nullptr : nearest->second;
}

std::vector<BoxCollider*> Colliders::RaycastAll(const Ray& ray, float distance, int layers) {
    std::vector<Hit> hits = FindHits(ray, distance, layers);
    std::ranges::stable_sort(hits, {}, &Hit::first);
    std::vector<BoxCollider*> found;
    for (const Hit& hit : hits) found.push_back(hit.second);
    return found;
}
