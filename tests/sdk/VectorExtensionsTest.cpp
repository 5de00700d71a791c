#include "sdk/Scripts/Tools/VectorExtensions.h"

#include <doctest/doctest.h>

#include <vector>

#include "engine/base/Random.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "tests/TestScene.h"

TEST_CASE("vector components round, flip and sign by fixed rules") {
    struct Case {
        Vector3 actual, expected;
    };
    for (const Case& c : {
             Case{Extensions::Round({0.5f, 1.5f, -2.5f}), {0, 2, -2}},
             Case{Extensions::Floor({0.5f, -0.5f, 2}), {0, -1, 2}},
             Case{Extensions::CeilXZ({0.5f, 0.5f, -0.5f}), {1, 0.5f, 0}},
             Case{Extensions::Sign({0, -0.1f, 3}), {1, -1, 1}},
             Case{Extensions::FlipXZ({1, 2, 3}), {3, 2, 1}},
             Case{Extensions::FlipXZ({1, 2, 3}, false), {1, 2, 3}},
         }) {
        CHECK(c.actual == c.expected);
    }
    std::vector<Vector3> line{{0, 0, 0}, {1, 0, 0}, {1, 4, 0}};
    CHECK(Extensions::Lerp(line, 0.75f) == Vector3(1, 2, 0));
    CHECK(Extensions::Lerp(line, 1.5f) == line.back());
}

TEST_CASE("random points are drawn in the order x, y, z, and the ground keeps its height") {
    std::vector<float> shares{0.25f, 1, 0.5f};
    std::size_t next = 0;
    Random::Script script([&](double from, double to) { return from + (to - from) * shares[next++ % 3]; });
    CHECK(Extensions::RandomXYZ({2, 0, -2}) == Vector3(0.5f, 0, -1));
    next = 0;
    Bounds bounds({10, 5, 10}, {4, 4, 4});
    CHECK(Extensions::GetRandomPoint(bounds) == Vector3(9, 5, 12));
    next = 0;
    CHECK(Extensions::GetRandomPoint(bounds, false) == Vector3(9, 7, 10));
}

TEST_CASE("boxes that touch overlap in a flat box, those apart in none") {
    Bounds box({0, 0, 0}, {2, 2, 2});
    auto touching = Extensions::GetIntersect(box, Bounds({2, 0.5f, 0}, {2, 2, 2}));
    REQUIRE(touching);
    CHECK(touching->center == Vector3(1, 0.25f, 0));
    CHECK(touching->Size() == Vector3(0, 1.5f, 2));
    CHECK_FALSE(Extensions::GetIntersect(box, Bounds({0, 2.01f, 0}, {2, 2, 2})));
    CHECK(Extensions::IsInside({1, 99, -1}, box));
    CHECK_FALSE(Extensions::IsInside(Bounds({0.5f, 0, 0}, {2, 2, 2}), box));
}

TEST_CASE("a collider's box stands beside its object, a random point inside turns with it") {
    TestScene world;
    SceneObject* object = world.scene->AddObject("Barn");
    object->SetPosition({10, 0, 0});
    object->SetRotation(Quaternion::Euler(0, 90, 0));
    object->SetLocalScale({2, 2, 2});
    auto* box = object->AddComponent<BoxCollider>();
    box->center = {1, 0, 0};
    box->size = {2, 2, 4};
    CHECK(Extensions::GetPoint(*box) == Vector3(11, 0, 0));

    Random::Script highest([](double, double to) { return to; });
    CHECK(Vector3::Distance(Extensions::GetRandomPoint(box), {14, 0, -4}) < 1e-4f);
    CHECK(Extensions::GetRandomPoint(box, true, true) == Vector3(2, 0, 2));
    CHECK(Vector3::Distance(Extensions::GetRandomPoint(box, true, true, object), {2, 0, 2}) < 1e-4f);
}

TEST_CASE("a saved place comes back from its text") {
    JsonObject saved = JsonObject::FromJson(Extensions::SerializeXZ({1.5f, 9, -2}).ToJson());
    CHECK_FALSE(saved.ContainsKey("y"));
    CHECK(Extensions::DeserializeAsVector3(saved) == Vector3(1.5f, 0, -2));
    saved = JsonObject::FromJson(Extensions::Serialize({1.5f, 9, -2}).ToJson());
    CHECK(Extensions::DeserializeAsVector3(saved) == Vector3(1.5f, 9, -2));
}
