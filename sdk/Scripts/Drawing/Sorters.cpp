#include "sdk/Scripts/Drawing/Sorters.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/SpriteRenderer.h"

namespace {

// A unit of depth is a thousand steps of order.
Vector3 TowardsCamera() {
    Camera* camera = Camera::Main();
    return camera ? camera->GetObject()->Rotation() * Vector3::Forward() * -1000 : Vector3();
}

}  // namespace

void SpriteSorter::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Renderers", Renderers);
}

void SpriteSorter::Collect() {
    seenTree = GetObject()->TreeVersion();
    Renderers.clear();
    for (SpriteRenderer* renderer : GetObject()->GetComponentsInChildren<SpriteRenderer>(true)) {
        Renderers.emplace_back(renderer);
    }
}

void SpriteSorter::OnEnabled() {
    if (Renderers.empty()) Collect();
    sortingRoutine.Stop();
    sortingRoutine = StartRoutine(this, Sort());
}

void SpriteSorter::OnDisabled() {
    sortingRoutine.Stop();
}

Routine SpriteSorter::Sort() {
    Vector3 towards = TowardsCamera();
    Collect();
    while (true) {
        co_await Seconds(0.1);
        if (seenTree != GetObject()->TreeVersion()) Collect();
        Vector3 own = GetObject()->Position();
        for (const Ref<SpriteRenderer>& renderer : Renderers) {
            if (!renderer) continue;
            renderer->sortingOrder =
                RoundEven(Vector3::Dot(towards, renderer->GetObject()->Position() - own));
        }
    }
}

void SortingGroupSorter::OnEnabled() {
    sortingRoutine.Stop();
    sortingRoutine = StartRoutine(this, Sort());
}

void SortingGroupSorter::OnDisabled() {
    sortingRoutine.Stop();
}

void SortingGroupSorter::Scan() {
    childGroups.clear();
    for (const Ref<SceneObject>& child : GetObject()->Children()) {
        if (auto group = child->GetComponentInChildren<SortingGroup>()) childGroups.emplace_back(group);
    }
    auto own = GetComponent<SortingGroup>();
    if (!own && !childGroups.empty()) GetObject()->AddComponent<SortingGroup>();
    if (own && childGroups.empty()) DestroyNow(own);
    seenTree = GetObject()->TreeVersion();
}

Routine SortingGroupSorter::Sort() {
    co_await NextFrame();
    Vector3 towards = TowardsCamera();
    Scan();
    while (true) {
        co_await Seconds(0.5);
        if (seenTree != GetObject()->TreeVersion()) Scan();
        for (const Ref<SortingGroup>& group : childGroups) {
            if (group)
                group->sortingOrder = RoundEven(Vector3::Dot(towards, group->GetObject()->LocalPosition()));
        }
    }
}
