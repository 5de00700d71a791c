#include <doctest/doctest.h>

#include "engine/view/MeshRenderer.h"
#include "game/Scripts/Water/ShoreCreator.h"
#include "tests/TestGame.h"

namespace {

constexpr int groundLayer = 3;

// Water of 10 by 10 units at the height 0.5, sampled at each whole unit.
class Coast : public TestGame {
public:
    // Ground of 11 by 11 points with these heights.
    template <class Height>
    Coast(Height height) {
        auto ground = std::make_shared<Mesh>();
        std::vector<int>& triangles = ground->parts.emplace_back();
        for (int x = 0; x <= 10; ++x) {
            for (int z = 0; z <= 10; ++z) {
                int own = int(ground->vertices.size());
                ground->vertices.emplace_back(float(x), height(x, z), float(z));
                if (x == 10 || z == 10) continue;
                triangles.insert(triangles.end(), {own, own + 1, own + 11, own + 1, own + 12, own + 11});
            }
        }
        SceneObject* terrain = Scenes::Active()->AddObject("Terrain");
        terrain->layer = groundLayer;
        terrain->AddComponent<MeshRenderer>()->mesh = ground;

        water = Scenes::Active()->AddObject("Water");
        water->SetPosition({0, 0.5f, 0});
        auto plane = std::make_shared<Mesh>();
        plane->vertices = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}, {0, 0, 10}};
        water->AddComponent<MeshRenderer>()->mesh = plane;
        creator = water->AddComponent<ShoreCreator>();
        creator->mainTerrain = terrain;
        creator->meshResolution = 11;
        creator->Generate();
    }

    Mesh& Strip() { return *creator->shoreLine->mesh; }
    int ShoreTriangles() {
        return int(std::ranges::count(creator->myTriangles, true, &ShoreCreator::Triangle::shore));
    }
    // Triangles that can be seen.
    int StripTriangles() {
        int count = 0;
        const std::vector<int>& part = Strip().parts[0];
        for (std::size_t i = 0; i < part.size(); i += 3) count += part[i] != part[i + 1];
        return count;
    }
    // At each of the strip's places, from its first one to its last one along the shore.
    std::vector<float> Widths() {
        std::vector<std::pair<float, float>> places;
        for (std::size_t i = 0; i < Strip().vertices.size(); i += 2) {
            places.emplace_back(Strip().uv[i].x,
                                Vector3::Distance(Strip().vertices[i], Strip().vertices[i + 1]));
        }
        std::ranges::sort(places);
        std::vector<float> widths;
        for (auto [along, width] : places) widths.push_back(width);
        return widths;
    }

    SceneObject* water = nullptr;
    ShoreCreator* creator = nullptr;
};

float Far(int x, int z, float around) {
    return Vector3::Distance({float(x), 0, float(z)}, {around, 0, around});
}

}  // namespace

TEST_CASE("A coast that leaves the water on both sides narrows to nothing at its ends") {
    Coast coast([](int x, int) { return x > 5 ? 1.0f : 0.0f; });
    CHECK(coast.ShoreTriangles() == 20);
    CHECK(coast.StripTriangles() == 38);
    std::vector<float> widths = coast.Widths();
    CHECK(widths.front() == doctest::Approx(0));
    CHECK(widths[10] == doctest::Approx(1));
    CHECK(widths.back() == doctest::Approx(0.1));
    coast.creator->Generate();
    CHECK(coast.water->ChildCount() == 1);
}

TEST_CASE("An island has surf all around, a lake has none") {
    Coast island([](int x, int z) { return Far(x, z, 5) < 2.5f ? 1.0f : 0.0f; });
    CHECK(island.StripTriangles() > 20);
    CHECK(std::ranges::min(island.Widths()) > 0.5f);
}

TEST_CASE("No strip is seen on a lake") {
    Coast lake([](int x, int z) { return Far(x, z, 5) < 2.5f ? 0.0f : 1.0f; });
    CHECK(lake.ShoreTriangles() > 20);
    CHECK(lake.StripTriangles() == 0);
}

TEST_CASE("Open sea has no shore") {
    Coast sea([](int, int) { return -3.0f; });
    CHECK(sea.ShoreTriangles() == 0);
    CHECK(sea.StripTriangles() == 0);
}
