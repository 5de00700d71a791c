#include "engine/scene/Pools.h"

#include <doctest/doctest.h>

#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

namespace {
struct Bubble : Component, IPoolable {
    int spawned = 0;
    void OnSpawned() override { ++spawned; }
};
}  // namespace

TEST_CASE("a delayed return belongs to the spawn it was asked for") {
    Scenes::Clear();
    Pools::Clear();
    auto* original = Create<SceneObject>("bubble");
    original->AddComponent<Bubble>();

    SceneObject* first = Pools::Spawn(original);
    Pools::Despawn(first, 1);
    Pools::Despawn(first);
    CHECK(!first->IsActiveInScene());
    CHECK(Pools::Spawn(original) == first);
    CHECK(first->GetComponent<Bubble>()->spawned == 2);
    Frame::Run(1.5);
    CHECK(first->IsActiveInScene());
    Pools::Despawn(first, 0.5f);
    Frame::Run(1);
    CHECK(!first->IsActiveInScene());

    DestroyNow(original);
    Pools::Clear();
    Scenes::Clear();
}
