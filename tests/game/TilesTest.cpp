#include <doctest/doctest.h>

#include "engine/view/MeshRenderer.h"
#include "sdk/Scripts/Highlighting/TiledGrid.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "tests/game/TestTown.h"

TEST_CASE("Rows of equal tiles are drawn as one") {
    using Way = TiledGrid::OptimizationType;
    struct Case {
        const char* what;
        Way center, sides;
        int size;
        bool lacksCorner;
        std::size_t tiles;
    };
    // A square's tiles: four corners, the borders between them, and what lies inside.
    for (const Case& one : {
             Case{"each for itself", Way::Tiled, Way::Tiled, 5, false, 25},
             Case{"the inside is one", Way::OptimizedSimple, Way::Tiled, 5, false, 4 + 12 + 1},
             Case{"each side is one", Way::OptimizedSimple, Way::OptimizedSimple, 5, false, 4 + 4 + 1},
             Case{"sides are cut again", Way::OptimizedSimple, Way::OptimizedTiled, 5, false, 4 + 12 + 1},
             // The cell before the gap has an inner corner, so that the inside falls apart into three.
             Case{"a corner is missing", Way::OptimizedSimple, Way::OptimizedSimple, 4, true, 5 + 4 + 1 + 2},
         }) {
        CAPTURE(one.what);
        TestTown town;
        auto* object = Create<SceneObject>("Tiles");
        object->SetPosition({3, 0, 2});
        Scenes::Active()->Add(object);
        auto* renderer = object->AddComponent<MeshRenderer>();
        auto* grid = object->AddComponent<TiledGrid>();
        for (int type = 0; type < 20; ++type) {
            if (type == TiledGrid::Empty) continue;
            grid->patterns[std::size_t(type)].area = {0, 0, 1, 1};
            grid->patterns[std::size_t(type)].SetUp();
        }
        grid->OptimizeCenter = one.center;
        grid->OptimizeSides = one.sides;
        PathGrid::Graph& ground = *PathGrid::Active();
        grid->Init({0, 0}, ground.Width(), ground.Depth());
        TiledGrid::Nodes nodes;
        for (int x = 0; x < one.size; ++x) {
            for (int z = 0; z < one.size; ++z) {
                if (!one.lacksCorner || x > 0 || z > 0) nodes.push_back(ground.At(x, z));
            }
        }
        grid->Apply(nodes);
        REQUIRE(renderer->mesh);
        CHECK(renderer->mesh->vertices.size() == one.tiles * 4);
        // Together they cover the cells, no more and no less.
        float area = 0;
        for (std::size_t i = 0; i < renderer->mesh->vertices.size(); i += 4) {
            Vector3 across = renderer->mesh->vertices[i + 3] - renderer->mesh->vertices[i];
            area += across.x * across.z;
        }
        CHECK(area == doctest::Approx(nodes.size()));
        CHECK(renderer->WorldBounds().Min().x == doctest::Approx(0));
    }
}
