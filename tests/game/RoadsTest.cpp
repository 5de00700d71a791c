#include <doctest/doctest.h>

#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Road/Path.h"
#include "sdk/Scripts/Road/TheRoad.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "tests/game/TestTown.h"

namespace {

using Places = std::vector<Vector2>;

// Two networks that stand at the same place, on the town's ground without its buildings.
struct RoadTown : TestTown {
    RoadTown() { Frames(60); }

    static TheRoad& Road() { return *TheRoad::Instance(); }
    static Path& Paths() { return *Path::Instance(); }

    // As if the profile held these places.
    void Lay(const Places& road, const Places& paths) { Load(Record(road, "road"), Record(paths, "path")); }
    void LoadSaved() {
        Load(PlayerData::Get<JsonObject>("roadPoints"), PlayerData::Get<JsonObject>("pathPoints"));
    }
    // The player drags one out of the shop and puts it down there.
    void Drop(const char* row, const Vector3& place) {
        Press({1215, 660});
        Frames(1);
        auto* builder = EntityRoadBuilder::CreateDraggable(EntityDatabase::instance()->Item(row));
        REQUIRE(builder);
        builder->GetData<ComponentMapObjectData>()->mapObject->GetObject()->SetPosition(place);
        Map::instance()->OnObjectDragProgress();
        Release({640, 360});
        Frames(5);
    }
    // All cells in their order, crossings with an x.
    static std::string Cells(const RoadNetwork& network) {
        std::string text;
        for (const auto& [address, cell] : network.Points) {
            Vector2 place = cell->PointToWorld();
            text += FormatNumber(place.x) + "," + FormatNumber(place.y) + (cell->IsCross ? "x " : " ");
        }
        return text;
    }

private:
    static JsonObject Record(const Places& places, const std::string& name) {
        JsonArray cells;
        for (Vector2 place : places)
            cells.Add(JsonArray(std::vector<LooseValue>{place.x - 0.5f, place.y - 0.5f, false}));
        return {{name + "Points", cells}};
    }
    void Load(const JsonObject& road, const JsonObject& paths) {
        Map::Clear();
        for (RoadNetwork* network : std::initializer_list<RoadNetwork*>{&Road(), &Paths()}) {
            // The authored cells leave the grid before the network moves.
            for (auto& [address, cell] : network->Points) network->DeleteTags(*cell);
            network->Points.clear();
            network->InitPoints.clear();
            network->GetObject()->SetPosition({0.5f, 0, 0.5f});
        }
        Road().Deserialize(Player::Current(), road);
        Paths().Deserialize(Player::Current(), paths);
    }
};

const Places road{{3.5f, 9.5f}};
const Places across{{9.5f, 7.5f}, {9.5f, 8.5f}, {9.5f, 9.5f}, {9.5f, 10.5f}, {9.5f, 11.5f}};
constexpr const char* acrossText = "9.5,7.5 9.5,8.5 9.5,9.5 9.5,10.5 9.5,11.5 ";

}  // namespace

TEST_CASE_FIXTURE(RoadTown, "a footpath under an unpaid road is only gone when the road is paid") {
    Lay(road, across);
    Drop("Highway", {15.5f, 0, 9.5f});
    CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5 9.5,9.5x 12.5,9.5 15.5,9.5 ");
    CHECK(Cells(Paths()) == "9.5,7.5 9.5,8.5x 9.5,10.5x 9.5,11.5 ");
    SUBCASE("the game is killed") {
        Restart(10);
        LoadSaved();
        CHECK(Cells(Road()) == "3.5,9.5 ");
    }
    SUBCASE("the player gives up") {
        Road().CancelChanges();
        CHECK(Cells(Road()) == "3.5,9.5 ");
        CHECK(Map::GetNode(9, 9)->Tag() == 3);
    }
    SUBCASE("the player pays") {
        int coins = Items().Coins()->Count;
        Road().ConfirmChanges(false);
        CHECK(coins - Items().Coins()->Count == 4 * 15);
        CHECK(Road().GetRoadPoint({9.5f, 0, 9.5f})->Type == RoadPointType::CrossLR);
        CHECK(Map::GetNode(9, 9)->Tag() == 1);
        Restart(10);
        LoadSaved();
        CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5 9.5,9.5x 12.5,9.5 15.5,9.5 ");
        CHECK(Cells(Paths()) == "9.5,7.5 9.5,8.5x 9.5,10.5x 9.5,11.5 ");
        return;
    }
    Places found;
    for (const auto& [address, cell] : Paths().Points) {
        CHECK_FALSE(cell->IsCross);
        found.push_back(cell->PointToWorld());
    }
    std::ranges::sort(found, {}, &Vector2::y);
    CHECK(found == across);
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(RoadTown,
                  "a footpath along a new road is gone below it, also where the road ended before") {
    Places along;
    for (float x = 5.5f; x < 21; ++x) along.push_back({x, 9.5f});
    Lay(road, along);
    Drop("Highway", {15.5f, 0, 9.5f});
    CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5 9.5,9.5 12.5,9.5 15.5,9.5x ");
    CHECK(Cells(Paths()) == "16.5,9.5x 17.5,9.5 18.5,9.5 19.5,9.5 20.5,9.5 ");
    Road().CancelChanges();
    CHECK(Paths().Points.size() == along.size());
}

TEST_CASE_FIXTURE(RoadTown, "footpath cells on the road are free, and leave it a road") {
    Lay({{3.5f, 9.5f}, {6.5f, 9.5f}, {9.5f, 9.5f}}, {});
    Drop("Path", {6.5f, 0, 6.5f});
    Paths().AddPoint({6.5f, 0, 11.5f});
    Frames(3);
    CHECK(Cells(Paths()) == "6.5,6.5 6.5,7.5 6.5,8.5x 6.5,11.5 6.5,10.5x ");
    CHECK(Paths().GetPrice()->Count == 15);
    CHECK(Road().GetRoadPoint({6.5f, 0, 9.5f})->Type == RoadPointType::CrossLR);
    Paths().ConfirmChanges(false);
    CHECK(Map::GetNode(6, 8)->Tag() == 1);
    CHECK(Map::GetNode(6, 7)->Tag() == 3);
}

TEST_CASE_FIXTURE(RoadTown, "how cells are saved and read") {
    Lay({{9.5f, 4.5f}}, {{10.5f, 4.5f}});
    Player::Current()->Save();
    CHECK(JsonObject(PlayerData::Get<JsonObject>("pathPoints")).ToJson() ==
          R"({"pathPoints":[[10,4,true,false]]})");
    struct Row {
        const char* saved;
        const char* cells;
    };
    const Row rows[] = {
        {R"({"pathPoints":[[1,2,true]]})", "1.5,2.5x "},
        {R"({"pathPoints":[[1,2,false,true],[3,4,false,false]]})", "3.5,4.5 "},
        {R"({"pathPoints":[["NaN",2,false],[1e30,2,false],["x",2,"y"]]})", "0.5,2.5 "},
        {R"({"pathPoints":[[2,2,false],[2.7,2.2,false]]})", "3.2,2.7 "},
        {R"({"pathPoints":[]})", ""},
    };
    for (const Row& row : rows) {
        INFO(row.saved);
        Paths().Deserialize(Player::Current(), JsonObject::FromJson(row.saved));
        CHECK(Cells(Paths()) == row.cells);
    }
}
