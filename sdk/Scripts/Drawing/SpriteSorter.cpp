#include "sdk/Scripts/Drawing/SpriteSorter.h"

#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/SpriteRenderer.h"

void SpriteSorter::Collect() {
    seenTree = GetObject()->TreeVersion();
    Renderers.clear();
    for (SpriteRenderer* renderer : GetObject()->GetComponentsInChildren<SpriteRenderer>(true)) {
        Renderers.emplace_back(renderer);
    }
}

void SpriteSorter::OnEnabled() {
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

Vector3 SpriteSorter::TowardsCamera() {
    Camera* camera = Camera::Main();
    return camera ? camera->GetObject()->Rotation() * Vector3::Forward() * -1000 : Vector3();
}
