#include "engine/view/View.h"

#include <algorithm>
#include <array>

#include "engine/interface/Canvas.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/Painter.h"
#include "engine/view/Renderer.h"
#include "engine/view/SortingGroup.h"

struct ViewList {
    Vector2 size{1280, 720};
    float dotsPerInch = 96;
    Painter* painter = nullptr;
    std::vector<Ref<Camera>> cameras;
    std::vector<Renderer*> renderers;

    static int& Place(Renderer* renderer) { return renderer->place; }
};

namespace {

ViewList list;

// Where a renderer or a group stands among its siblings. Near things have the smaller distance; of equal ones
// the older object is drawn first, which also keeps the members of a group together.
struct SortingKey {
    int layer = 0;
    int order = 0;
    float distance = 0;
    std::uint32_t slot = 0;

    // Whether this one is drawn earlier.
    bool operator<(const SortingKey& other) const {
        if (layer != other.layer) return layer < other.layer;
        if (order != other.order) return order < other.order;
        if (distance != other.distance) return distance > other.distance;
        return slot < other.slot;
    }
};

// From the outermost group to the renderer itself. Deeper groups than these share their place.
struct Drawn {
    Renderer* renderer;
    std::array<SortingKey, 4> keys;
    int depth = 0;

    void Push(const SortingKey& key) {
        if (depth < int(keys.size())) keys[std::size_t(depth++)] = key;
    }

    bool operator<(const Drawn& other) const {
        for (int i = 0; i < depth && i < other.depth; ++i) {
            const SortingKey& key = keys[std::size_t(i)];
            const SortingKey& otherKey = other.keys[std::size_t(i)];
            if (key.slot != otherKey.slot) return key < otherKey;
        }
        return depth < other.depth;
    }
};

// From the world's origin. Counted from the camera, what stands side by side would be rounded anew in each
// frame, and change its order while the view moves.
float DistanceAlong(const CameraMath& camera, const Vector3& point) {
    return Vector3::Dot(point, camera.rotation * Vector3::Forward());
}

void PushGroups(Drawn& drawn, const SceneObject* object, const CameraMath& camera) {
    if (!object) return;
    PushGroups(drawn, object->GetParent(), camera);
    auto group = object->GetComponent<SortingGroup>();
    if (!group || !group->IsRunning()) return;
    drawn.Push({group->sortingLayer, group->sortingOrder, DistanceAlong(camera, object->Position()),
                group->Handle().slot});
}

// What all cameras see, far things first: either what the interface covers, or what is drawn over it.
void DrawWorld(Painter& painter, bool isLate) {
    static std::vector<Drawn> drawn;
    for (const Ref<Camera>& camera : list.cameras) {
        CameraMath math = camera->Math();
        drawn.clear();
        for (Renderer* renderer : list.renderers) {
            const SceneObject* object = renderer->GetObject();
            if (Material::OrPlain(renderer->material).drawnLate != isLate) continue;
            if (!object->IsOnLayer(camera->layers) || !renderer->IsSeenBy(math)) continue;
            Drawn& entry = drawn.emplace_back();
            entry.renderer = renderer;
            PushGroups(entry, object, math);
            entry.Push({renderer->sortingLayer, renderer->sortingOrder,
                        DistanceAlong(math, renderer->SortingPoint()), renderer->Handle().slot});
        }
        std::stable_sort(drawn.begin(), drawn.end());
        for (const Drawn& entry : drawn) entry.renderer->Draw(painter, math);
    }
}

}  // namespace

Vector2 View::Size() {
    return list.size;
}
float View::Scaled(float pixels) {
    return pixels * std::max(1.0f, list.size.y / 720);
}
float View::DotsPerInch() {
    return list.dotsPerInch;
}
void View::SetDotsPerInch(float value) {
    list.dotsPerInch = value > 0 ? value : 96;
}

void View::SetSize(Vector2 size) {
    list.size = size;
}

void View::Add(Camera* camera) {
    auto place = std::find_if(list.cameras.begin(), list.cameras.end(),
                              [camera](const Ref<Camera>& other) { return other->depth > camera->depth; });
    list.cameras.insert(place, camera);
}
void View::Remove(Camera* camera) {
    std::erase(list.cameras, camera);
}
const std::vector<Ref<Camera>>& View::Cameras() {
    return list.cameras;
}

void View::Add(Renderer* renderer) {
    ViewList::Place(renderer) = int(list.renderers.size());
    list.renderers.push_back(renderer);
}

void View::Remove(Renderer* renderer) {
    int& place = ViewList::Place(renderer);
    if (place < 0) return;
    Renderer* last = list.renderers.back();
    list.renderers[std::size_t(place)] = last;
    ViewList::Place(last) = place;
    list.renderers.pop_back();
    place = -1;
}

void View::SetPainter(Painter* painter) {
    list.painter = painter;
}

void View::DrawFrame() {
    if (!list.painter) return;
    list.painter->BeginFrame(list.cameras.empty() ? Color::Black() : list.cameras.front()->background);
    DrawWorld(*list.painter, false);
    Canvas::DrawAll(*list.painter);
    DrawWorld(*list.painter, true);
    list.painter->EndFrame();
}
