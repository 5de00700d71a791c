#include <doctest/doctest.h>

#include "engine/RegisterClasses.h"
#include "engine/content/Content.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Pool.h"
#include "tests/TestScene.h"

namespace {

struct Bubble : Component, IPoolable {
    int spawned = 0;
    int despawned = 0;
    Ref<Pool> pool;
    void OnSpawned(Pool* from) override {
        ++spawned;
        pool = from;
    }
    void OnDespawned() override { ++despawned; }
};

struct Fixture : TestScene {
    Fixture() {
        original = Create<SceneObject>("bubble");
        original->AddComponent<Bubble>();
    }
    ~Fixture() { DestroyNow(original); }
    Ref<SceneObject> original;
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "a delayed return belongs to the spawn it was asked for") {
    Pool* pool = Pools::Get("particles");
    SceneObject* first = pool->Spawn(original);
    CHECK(pool->Despawn(first, 1));
    CHECK(pool->Despawn(first));
    CHECK(!first->IsActiveInScene());
    CHECK(pool->Spawn("bubble") == first);
    Frame::Run(1.5);
    CHECK(first->IsActiveInScene());
    CHECK(pool->Despawn(first, 0.5f));
    Frame::Run(1);
    CHECK(!first->IsActiveInScene());

    auto bubble = first->GetComponent<Bubble>();
    CHECK(bubble->spawned == 2);
    CHECK(bubble->despawned == 2);
    CHECK(bubble->pool == pool);
}

TEST_CASE_FIXTURE(Fixture, "a pool takes back only what is out of it, and rests below its own object") {
    Pool* pool = Pools::Get("particles");
    CHECK(Pools::Get("particles") == pool);
    CHECK(!Pools::Find("clickers"));
    pool->Preload(original, 2);
    CHECK(pool->GetObject()->Children().size() == 2);

    SceneObject* parent = Scenes::Active()->AddObject("parent");
    SceneObject* object = pool->Spawn(original, parent, {1, 2, 3});
    CHECK(object->GetParent() == parent);
    CHECK(object->LocalPosition() == Vector3(1, 2, 3));
    CHECK(!Pools::Get("clickers")->Despawn(object));
    CHECK(pool->Despawn(object));
    CHECK(!pool->Despawn(object));
    CHECK(object->GetParent() == pool->GetObject());

    // A copy that was destroyed outside leaves no trace, even when another object gets its place.
    DestroyNow(pool->Spawn(original));
    Frame::Step(0);
    for (int i = 0; i < 10; ++i) CHECK(!pool->Despawn(Scenes::Active()->AddObject("stranger")));
    CHECK(pool->Spawn(original));
}

TEST_CASE_FIXTURE(Fixture, "an authored pool makes its copies when it wakes") {
    RegisterEngineClasses();
    Content::Clear();
    CHECK(Content::Read(R"(
template managers
    component Pool
        poolName clickers
        templates
            - flower 2
template flower
)",
                        "test"));
    SceneObject* managers = Scenes::Active()->Add(Content::Template("managers")->Copy());
    CHECK(Pools::Find("clickers")->GetObject() == managers);
    CHECK(managers->Children().size() == 2);
    CHECK(Pools::Find("clickers")->Template("flower") == Content::Template("flower"));
    Content::Clear();
}
