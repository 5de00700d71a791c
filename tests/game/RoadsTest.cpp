#include <doctest/doctest.h>

#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Road/Path.h"
#include "sdk/Scripts/Road/TheRoad.h"
#include "sdk/Scripts/Road/UIRoadEditInterface.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "tests/game/TestTown.h"

namespace {

using Places = std::vector<Vector2>;

// The town's ground without anything on it, and two networks of a few cells, which stand at the same place.
struct RoadTown : TestTown {
    RoadTown() { Frames(60); }

    static TheRoad& Road() { return *TheRoad::Instance(); }
    static Path& Paths() { return *Path::Instance(); }

    // Places in the world; of a new profile, or with what the present one has saved.
    void Lay(const Places& road, const Places& paths, bool isSaved = false) {
        Map::Clear();
        auto set = [&](auto& network, const Places& places, const char* section) {
            // Its old cells leave the grid before it moves.
            network.DeleteAll();
            for (auto& [address, cell] : network.Points) network.DeleteTags(*cell);
            network.Points.clear();
            network.GetObject()->SetPosition({0.5f, 0, 0.5f});
            network.InitPoints.clear();
            for (Vector2 place : places)
                network.InitPoints.emplace_back(place - Vector2(0.5f, 0.5f), &network);
            network.Deserialize(Player::Current(),
                                isSaved ? PlayerData::Get<JsonObject>(section) : JsonObject(nullptr));
        };
        set(Road(), road, "roadPoints");
        set(Paths(), paths, "pathPoints");
    }
    // Out of the shop, and put down there.
    void Drop(const char* row, const Vector3& place) {
        auto* builder = EntityRoadBuilder::CreateDraggable(EntityDatabase::instance()->Item(row));
        REQUIRE(builder);
        builder->GetData<ComponentMapObjectData>()->mapObject->GetObject()->SetPosition(place);
        Map::instance()->OnObjectDragProgress();
        Map::instance()->DragAccept();
        Frames(5);
    }
    static std::string Cells(const RoadNetwork& network) {
        std::string text;
        for (const auto& [address, cell] : network.Points) {
            Vector2 place = cell->PointToWorld();
            text += FormatNumber(place.x) + "," + FormatNumber(place.y) + (cell->IsCross ? "x " : " ");
        }
        return text;
    }
};

}  // namespace

TEST_CASE_FIXTURE(RoadTown, "A road over a footpath") {
    const Places road{{3.5f, 9.5f}}, across{{9.5f, 7.5f}, {9.5f, 8.5f}, {9.5f, 9.5f}, {9.5f, 10.5f}, {9.5f, 11.5f}};
    Lay(road, across);
    Drop("Highway", {15.5f, 0, 9.5f});
    CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5 9.5,9.5x 12.5,9.5 15.5,9.5 ");
    CHECK(Cells(Paths()) == "9.5,7.5 9.5,8.5x 9.5,10.5x 9.5,11.5 ");
    CHECK(errors == "");
}
