#include <doctest/doctest.h>

#include <cmath>
#include <limits>

#include "engine/base/Numbers.h"
#include "engine/interface/Label.h"
#include "engine/view/MeshRenderer.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "tests/game/TestTown.h"

namespace {

using Places = std::vector<Vector2>;

// All cells by their places; crossings with an x.
std::string Cells(const RoadNetwork& network) {
    RoadNetwork::Cells cells;
    for (const auto& [address, cell] : network.Points) cells.push_back(cell);
    std::ranges::sort(cells, {},
                      [](const SharedRoadPoint& cell) { return std::pair(cell->Point.x, cell->Point.y); });
    std::string text;
    for (const SharedRoadPoint& cell : cells) {
        Vector2 place = cell->PointToWorld();
        text += FormatNumber(place.x) + "," + FormatNumber(place.y) + (cell->IsCross ? "x " : " ");
    }
    return text;
}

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
        Release({1215, 660});
        Frames(5);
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
        CHECK(Map::GetNode(9, 9)->Tag() == GroundTag::Footpath);
    }
    SUBCASE("the player is too poor") {
        Items().RemoveItem(Items().Coins(), nullptr, StatisticTag::DEBUG);
        Road().ConfirmChanges(false);
        Frames(60);
        // The road waits while coins are offered for gems.
        CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5 9.5,9.5x 12.5,9.5 15.5,9.5 ");
        CHECK(Tap("Dialog/Close"));
        CHECK_FALSE(RoadNetwork::EditMode());
        CHECK(Cells(Road()) == "3.5,9.5 ");
    }
    SUBCASE("the player pays") {
        int coins = Items().Coins()->Count;
        Road().ConfirmChanges(false);
        CHECK(coins - Items().Coins()->Count == 4 * 15);
        CHECK(Road().GetRoadPoint({9.5f, 0, 9.5f})->Type == RoadPointType::CrossLR);
        CHECK(Map::GetNode(9, 9)->Tag() == GroundTag::Road);
        Restart(10);
        LoadSaved();
        CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5 9.5,9.5x 12.5,9.5 15.5,9.5 ");
        CHECK(Cells(Paths()) == "9.5,7.5 9.5,8.5x 9.5,10.5x 9.5,11.5 ");
        return;
    }
    CHECK(Cells(Paths()) == "9.5,7.5 9.5,8.5 9.5,9.5 9.5,10.5 9.5,11.5 ");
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

TEST_CASE_FIXTURE(RoadTown,
                  "a road end that a footpath touches is no crossing after an edit that was given up") {
    Lay({{3.5f, 9.5f}, {6.5f, 9.5f}}, {{6.5f, 8.5f}, {6.5f, 9.5f}, {6.5f, 10.5f}});
    Drop("Highway", {9.5f, 0, 9.5f});
    CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5x 9.5,9.5 ");
    SUBCASE("by the player") {
        Road().CancelChanges();
    }
    SUBCASE("by a restart") {
        Restart(10);
        LoadSaved();
    }
    CHECK(Cells(Road()) == "3.5,9.5 6.5,9.5 ");
    CHECK(Paths().Points.size() == 3);
}

TEST_CASE_FIXTURE(RoadTown, "a road in the player's hand isn't saved") {
    Press({1215, 660});
    Frames(1);
    REQUIRE(EntityRoadBuilder::CreateDraggable(EntityDatabase::instance()->Item("Highway")));
    Frames(3);
    Player::Current()->Save();
    Restart(10);
    CHECK_FALSE(Player::Current()->Entities->GetEntity<EntityRoadBuilder>());
}

TEST_CASE_FIXTURE(RoadTown, "footpath cells on the road are free, and leave it a road") {
    Lay({{3.5f, 9.5f}, {6.5f, 9.5f}, {9.5f, 9.5f}}, {});
    Drop("Path", {6.5f, 0, 6.5f});
    Paths().AddPoint({6.5f, 0, 11.5f});
    Frames(3);
    CHECK(Cells(Paths()) == "6.5,6.5 6.5,7.5 6.5,8.5x 6.5,10.5x 6.5,11.5 ");
    CHECK(Paths().GetPrice()->Count == 15);
    CHECK(Road().GetRoadPoint({6.5f, 0, 9.5f})->Type == RoadPointType::CrossLR);
    Paths().ConfirmChanges(false);
    CHECK(Map::GetNode(6, 8)->Tag() == GroundTag::Road);
    CHECK(Map::GetNode(6, 7)->Tag() == GroundTag::Footpath);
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
        {R"({"pathPoints":[[1,2],[3,4,false]]})", "3.5,4.5 "},
        {R"({"pathPoints":[]})", ""},
    };
    ExpectError("Error when deserializting the road. Point doesn't have 3 values: [1,2]");
    for (const Row& row : rows) {
        INFO(row.saved);
        Paths().Deserialize(Player::Current(), JsonObject::FromJson(row.saved));
        CHECK(Cells(Paths()) == row.cells);
    }
}

TEST_CASE_FIXTURE(RoadTown, "what a cell shows, and which cells go together") {
    // A row with a branch, and one cell that stays.
    Lay({}, {{3.5f, 3.5f},
             {4.5f, 3.5f},
             {5.5f, 3.5f},
             {6.5f, 3.5f},
             {7.5f, 3.5f},
             {7.5f, 4.5f},
             {4.5f, 9.5f},
             {4.5f, 10.5f}});
    struct Row {
        Vector2 place;
        int type;
        std::size_t line;
    };
    const Row rows[] = {{{3.5f, 3.5f}, 1, 4}, {{5.5f, 3.5f}, 3, 4},  {{7.5f, 3.5f}, 10, 5},
                        {{7.5f, 4.5f}, 4, 1}, {{4.5f, 10.5f}, 4, 2}, {{4.5f, 9.5f}, 8, 2}};
    for (const Row& row : rows) {
        CAPTURE(row.place.x);
        CAPTURE(row.place.y);
        SharedRoadPoint cell = Paths().GetRoadPoint({row.place.x, 0, row.place.y});
        REQUIRE(cell);
        CHECK(int(cell->Type) == row.type);
        CHECK(Paths().GetLine(cell).size() == row.line);
    }
    Paths().GetRoadPoint({4.5f, 0, 3.5f})->NotDeleted = true;
    CHECK(Paths().GetLine(Paths().GetRoadPoint({6.5f, 0, 3.5f})).size() == 2);
}

TEST_CASE_FIXTURE(RoadTown, "places belong to the nearest cell, and cells outside of the town aren't laid") {
    Lay({{3.5f, 9.5f}}, {});
    const float infinite = std::numeric_limits<float>::infinity();
    const Vector2 rows[] = {{3.5f, 3}, {4.9f, 3}, {2, 0},      {5, 3},
                            {5.1f, 6}, {-1, 0},   {-1.1f, -3}, {-2.5f, -3}};
    for (Vector2 row : rows) {
        CAPTURE(row.x);
        CHECK(RoadPoint(Vector3(row.x, 0, 0.5f), &Road()).Point.x == row.y);
    }
    for (float far : {-2.5f, 37.0f, 1e30f, infinite, std::nanf("")}) {
        CAPTURE(far);
        CHECK_FALSE(RoadPoint(Vector3(far, 0, 9.5f), &Road()).IsAvailible());
    }
}

TEST_CASE_FIXTURE(RoadTown, "no road leads through what stands on a footpath") {
    Lay({}, across);
    RoadPoint cell(Vector3(9.5f, 0, 9.5f), &Road());
    CHECK(cell.IsAvailible());
    EntityBase::Create(EntityDatabase::instance()->Item("bench"), {9.5f, 0, 9.5f});
    Frames(30);
    CHECK_FALSE(cell.IsAvailible());
}

TEST_CASE_FIXTURE(RoadTown, "a new building gets a footpath to its door for nothing") {
    Lay({}, {{4.5f, 4.5f}, {9.5f, 9.5f}});
    auto* site = EntityBuilder::CreateStatic(EntityDatabase::instance()->Item("house_1"), {9, 0, 9}, true);
    int coins = Items().Coins()->Count;
    site->BuildPath();
    Frames(5);
    CHECK(Cells(Paths()) ==
          "4.5,4.5 5.5,4.5 6.5,4.5 7.5,4.5 8.5,4.5 9.5,4.5 10.5,4.5 10.5,5.5 10.5,6.5 10.5,7.5 10.5,8.5 ");
    // Nothing leads through the building any more.
    CHECK(Map::GetNode(9, 9)->Tag() == GroundTag::Plain);
    CHECK(Items().Coins()->Count == coins);
}

namespace {

// The real town, where the player's fingers do it all.
struct RoadPlayer : TestTown {
    RoadPlayer() { Frames(120); }

    const EntityData* Row(const char* name) { return EntityDatabase::instance()->Item(name); }
    static TheRoad& Road() { return *TheRoad::Instance(); }
    static Path& Paths() { return *Path::Instance(); }

    // Out of the shop's list to a point of the ground.
    void DragOut(const char* name, const Vector3& place) {
        ShopWindow::Show(Row(name));
        Frames(60);
        Picture(std::string("roads_shop_") + name);
        ShopWindow& shop = *ShopWindow::instance();
        SceneObject* cell = shop.GetItemObject(shop.GetItemPath(Row(name)));
        REQUIRE(cell);
        Vector2 from = MiddleOf(cell);
        Press(from);
        Frames(3);
        Stroke(from, OnScreen(place));
        Picture(std::string("roads_dragged_") + name);
        Release(OnScreen(place));
        Frames(30);
    }
    void Stroke(Vector2 from, Vector2 to) {
        for (int i = 1; i <= 12; ++i) {
            Move(from + (to - from) * (float(i) / 12));
            Frames(2);
        }
    }
};

}  // namespace

TEST_CASE_FIXTURE(RoadPlayer, "the player lays a footpath, pays what is shown, and takes it away again") {
    int coins = Items().Coins()->Count;
    const std::string before = Cells(Paths());
    std::string laid;
    for (bool isPaid : {false, true}) {
        DragOut("Path", {16.5f, 0, 10.5f});
        REQUIRE(RoadNetwork::EditMode());
        std::size_t run = Paths().UnconfirmedPoints.size();
        // A finger that only taps paints nothing, one that moves paints what it passes.
        Press(OnScreen({14.5f, 0, 7.5f}));
        Frames(3);
        Stroke(OnScreen({14.5f, 0, 7.5f}), OnScreen({14.5f, 0, 9.5f}));
        Release(OnScreen({14.5f, 0, 9.5f}));
        Frames(10);
        Picture("roads_edit");
        CHECK(Paths().UnconfirmedPoints.size() == run + 2);
        int price = Paths().GetPrice()->Count;
        CHECK(price == int(run + 2) * 5);
        CHECK(Scenes::Find("Interface/Roads/Price/Amount")->GetComponent<Label>()->text ==
              std::to_string(price));
        if (isPaid) {
            laid = Cells(Paths());
            CHECK(Tap("Roads/Ok"));
            CHECK(Items().Coins()->Count == coins - price);
        } else {
            input.Push({.kind = InputKind::KeyDown, .text = "Escape"});
            Frames(30);
            CHECK(Cells(Paths()) == before);
            CHECK(Items().Coins()->Count == coins);
        }
        CHECK_FALSE(RoadNetwork::EditMode());
    }
    Restart(10);
    CHECK(Cells(Paths()) == laid);

    ServerDataTransfer::SaveDataOnPref("42", TextMap{{"en", "{}"}, {"lvl", "5"}}, "42");
    Players::LoadFriend("42");
    Frames(60);
    CHECK(Cells(Paths()) == before);
    CHECK(Map::GetNode(14, 9)->Tag() == GroundTag::Plain);
    Players::ReturnHome();
    Frames(60);
    CHECK(Cells(Paths()) == laid);
    CHECK(Map::GetNode(14, 9)->Tag() == GroundTag::Footpath);

    TapAt(OnScreen({14.5f, 0, 9.5f}));
    Frames(30);
    Picture("roads_selected");
    TapAt(OnScreen(Paths().DeleteButton->GetObject()->Position()));
    Frames(30);
    Picture("roads_question");
    CHECK(Tap("Confirm/Confirm"));
    Frames(30);
    CHECK_FALSE(Paths().GetRoadPoint({14.5f, 0, 9.5f}));
    CHECK(Map::GetNode(14, 9)->Tag() == GroundTag::Plain);
}

TEST_CASE_FIXTURE(RoadPlayer, "Where four cells of a footpath meet there is no hole") {
    Paths().Init(std::vector<Vector2>{{0, 0}, {1, 0}, {0, 1}, {1, 1}, {2, 1}});
    Paths().ReBuild(true);
    const std::vector<Vector3>& corners = Paths().GetComponent<MeshRenderer>()->mesh->vertices;
    REQUIRE(corners.size() == 6 * 4);
    CHECK((corners[20] + corners[22]) / 2 == Vector3(0.5f, 0, 0.5f));
}

TEST_CASE_FIXTURE(RoadPlayer,
                  "while a footpath is laid the wheel zooms, and nothing is laid behind a counter") {
    DragOut("Path", {16.5f, 0, 10.5f});
    REQUIRE(RoadNetwork::EditMode());
    const std::size_t run = Paths().UnconfirmedPoints.size();
    SceneObject* button = Scenes::Find("Interface/HUD/Right/Coins/Add");
    Vector2 counter(button->Position().x, 720 - button->Position().y);
    Ref<GameCamera> camera = GameCamera::instance();
    Vector3 behind = camera->ScreenPointToNavCoord(Vector2(button->Position()));
    camera->ShowInstant(GameCamera::PointCamera() + Vector3(14.5f, 0, 7.5f) - behind);
    Frames(1);
    CHECK(Vector2::Distance(OnScreen({14.5f, 0, 7.5f}), counter) < 5);
    TapAt(counter);
    Press(counter);
    Stroke(counter, counter + Vector2(-100, 200));
    Release(counter + Vector2(-100, 200));
    Frames(20);
    CHECK(Tap("Roads/Price"));
    CHECK(Paths().UnconfirmedPoints.size() == run);
    float before = camera->zoom();
    input.Push({.kind = InputKind::Wheel, .position = {640, 300}, .amount = -1});
    Frames(60);
    CHECK(camera->zoom() > before);
    CHECK(RoadNetwork::EditMode());
}

TEST_CASE_FIXTURE(RoadPlayer, "a quick stroke leaves no gap in a footpath") {
    DragOut("Path", {16.5f, 0, 10.5f});
    const std::size_t run = Paths().UnconfirmedPoints.size();
    const Vector2 end = OnScreen({14.5f, 0, 9.5f});
    Press(OnScreen({14.5f, 0, 7.5f}));
    Frames(2);
    Move(end);
    Frames(2);
    Release(end);
    Frames(5);
    CHECK(Paths().UnconfirmedPoints.size() == run + 2);
}

TEST_CASE_FIXTURE(RoadPlayer, "a footpath across the town's first road still crosses it after a restart") {
    const Vector3 place(13.5f, 0, 22.5f);
    REQUIRE(Road().GetRoadPoint(place)->NotDeleted);
    auto cell = std::make_shared<RoadPoint>(place, &Paths());
    Paths().AddPoint(cell);
    Paths().CheckCross(cell);
    Paths().ConfirmChanges(true);
    CHECK(Road().GetRoadPoint(place)->Type == RoadPointType::CrossLR);
    Restart(10);
    CHECK(Road().GetRoadPoint(place)->Type == RoadPointType::CrossLR);
}

TEST_CASE_FIXTURE(RoadPlayer, "a road that is dropped beside the cells of the road comes to one of them") {
    OpenLand();
    GameCamera::instance()->ShowInstant({17, 0, 25});
    for (Vector3 place : {Vector3(17.5f, 0, 28.5f), Vector3(19, 0, 29), Vector3(18, 0, 29.4f)}) {
        CAPTURE(place.x);
        DragOut("Highway", place);
        Picture("roads_junction");
        CHECK(RoadNetwork::EditMode());
        CHECK(Road().UnconfirmedPoints.size() == 2);
        CHECK(Tap("Roads/No"));
        CHECK(Road().UnconfirmedPoints.empty());
    }
}

TEST_CASE_FIXTURE(RoadPlayer, "a road that finds room is laid there, and doesn't vanish") {
    OpenLand();
    const EntityData* highway = Row("Highway");
    int laid = 0;
    for (float x = 12.5f; x < 24; ++x) {
        for (float z = 22.5f; z < 30; ++z) {
            CAPTURE(x);
            CAPTURE(z);
            Press({1215, 660});
            Frames(1);
            auto map = EntityRoadBuilder::CreateDraggable(highway)->GetData<ComponentMapObjectData>();
            map->mapObject->GetObject()->SetPosition({x, 0, z});
            Vector3 place;
            bool hasRoom = Map::FindFreeSpace(map->mapObject, {x, 0, z}, place);
            Map::instance()->OnObjectDragProgress();
            Release({1215, 660});
            Frames(5);
            CHECK(Road().UnconfirmedPoints.empty() != hasRoom);
            laid += hasRoom;
            Road().CancelChanges();
            Frames(2);
        }
    }
    CHECK(laid > 20);
}
