#include <algorithm>
#include <string>

#include "engine/base/Random.h"
#include "game/Scripts/Mine/EntityMineOreItem.h"
#include "game/Scripts/Mine/EntityMineTile.h"
#include "game/Scripts/Mine/ToolLogic.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "tests/sdk/ItemsTown.h"

namespace {

using Tile = EntityMine::SharedTile;
using Placement = EntityMineSettings::Tool::PlacementType;

// A mine of soil (S), with hard rock (H), granite (G) and air (A) where a test draws them.
struct MineTown : ItemsTown {
    Ref<EntityMineSettings> settings;
    Ref<EntityMine> mine;
    std::string events;

    MineTown() {
        auto* view = Create<SceneObject>("mine");
        settings = view->AddComponent<EntityMineSettings>();
        settings->GridWidth = 5;
        settings->FloorLevel = 5;
        settings->TileTypes.resize(4);
        Type('G').HP = -1;
        Type('A').HP = 0;
        Type('A').Transparent = true;
        Type('A').OreChanceMultiplier = 0;
        Type('H').HP = 3;
        for (char type : {'G', 'A', 'H'}) Type(type).Weight = 0;
        settings->OreChance = 0;
        settings->OreTypes.resize(1);
        settings->OreTypes[0].DataID = stone;
        // Logics remember their tools.
        settings->Tools = {MakeTool("Single", Placement::AtBlocks),
                           MakeTool("Horizontal", Placement::AtEmptySpace),
                           MakeTool("Box", Placement::AtEmptySpace), MakeTool("Box", Placement::Anywhere)};
    }

    ~MineTown() { DestroyNow(settings->GetObject()); }

    static EntityMineSettings::Tool MakeTool(const std::string& logic, Placement placement) {
        EntityMineSettings::Tool tool;
        tool.Item = wood;
        tool.Placement = placement;
        tool.logic = Classes::Find("ToolLogic" + logic);
        return tool;
    }

    EntityMineSettings::BlockType& Type(char letter) {
        return settings->TileTypes[std::string("SHGA").find(letter)];
    }
    EntityMine* Build() {
        EntityData* row = Row("house");
        row->IndividualBehaviour = ClassInfo::Of<EntityMine>();
        row->prefab = settings->GetObject();
        mine = static_cast<EntityMine*>(ItemsTown::Build(row));
        return mine;
    }
    // With its lines drawn from the top, and only the top one seen.
    void Build(const std::vector<std::string>& lines) {
        settings->GridWidth = int(lines[0].size());
        settings->GridHeight = int(lines.size());
        settings->FloorLevel = std::min(settings->FloorLevel, settings->GridHeight);
        JsonObject record = Build()->Serialize();
        auto tiles = JSONHelper::Get<JsonArray>(record, "t");
        for (int i = 0; i < tiles.Count(); ++i) {
            int x = i % settings->GridWidth, y = i / settings->GridWidth;
            JsonObject tile = tiles[i].AsObject();
            tile.Set("b", int(std::string("SHGA").find(lines[std::size_t(y)][std::size_t(x)])));
            tile.Set("y", y);
            tile.Set("v", y == 0);
            tile.Remove("h");
        }
        mine->Deserialize(record);
    }
    std::string Letters() const {
        std::string letters;
        for (const auto& line : mine->Tiles) {
            for (const Tile& tile : line) letters += "SHGA"[tile->Block->id];
            letters += ' ';
        }
        return letters;
    }
    EntityMine::ToolLogic& Logic(int tool) const { return *settings->Tools[std::size_t(tool)].Logic(); }
    void Dig(int x, int y) { CHECK(Logic(0).Use(mine, x, y)); }
    void Listen() {
        mine->OnToolUsed.Add(mine.Get(), [&](auto*, auto, const auto&) { events += "tool "; });
        mine->OnTileVisibilityChanged.Add(mine.Get(), [&](const auto&) { events += "seen "; });
        mine->OnTilesModified.Add(mine.Get(), [&](const auto&) { events += "hit "; });
        mine->OnLineAdded.Add(mine.Get(),
                              [&](const auto&, int depth) { events += "line" + std::to_string(depth); });
        mine->OnOreMined.Add(mine.Get(), [&](auto, auto) { events += "ore "; });
        mine->OnOreGathered.Add(mine.Get(), [&](auto) { events += "taken "; });
        mine->OnOreMoved.Add(mine.Get(), [&](auto ore, int from) {
            events += std::to_string(from) + "-" + std::to_string(ore->Y) + " ";
        });
    }
};

}  // namespace

TEST_CASE_FIXTURE(MineTown, "Who breaks through the floor of a mine goes one line down") {
    Build();
    CHECK(mine->Depth() == 5);
    for (int y = 0; y < 4; ++y) Dig(2, y);
    Tile third = mine->Get(2, 3);
    Listen();
    Dig(2, 4);
    CHECK(events == "tool seen hit line6");
    CHECK(mine->Depth() == 6);
    CHECK(mine->Get(2, 2) == third);
    JsonObject record = mine->Serialize();
    auto tiles = JSONHelper::Get<JsonArray>(record, "t");
    CHECK(tiles.Count() == 35);
    CHECK(JSONHelper::Get(tiles[0].AsObject(), "y", 0) == 1);
    mine->Regenerate();
    mine->Deserialize(record);
    CHECK(mine->Depth() == 6);
    CHECK(mine->Get(2, 2)->Y == 3);
    CHECK(mine->Get(2, 2)->Transparent());
    CHECK(mine->Serialize().ToJson() == record.ToJson());
}

TEST_CASE_FIXTURE(MineTown, "What lies in a loose ore is kept while its row is missing") {
    Build();
    settings->OreTypes[0].Type = EntityMineSettings::OreType::RewardType::Random;
    std::string ores = R"([{"x":0,"y":0,"o":0,"r":[{"n":1,"c":2},{"n":9999,"c":3}]}])";
    JsonObject record = mine->Serialize();
    record.Set("o", JsonArray::FromJson(ores));
    ExpectError("Ids that saves know must stay");
    mine->Deserialize(record);
    REQUIRE(mine->Ores.size() == 1);
    CHECK(mine->Ores[0]->Container.size() == 1);
    CHECK(JSONHelper::Get<JsonArray>(mine->Serialize(), "o").ToJson() == ores);
    ExpectError("out of bounds");
    CHECK(mine->GatherOre(mine->Ores[0]));
    CHECK(JSONHelper::Get<JsonArray>(items->Serialize(), "u").ToJson() == R"([{"n":9999,"c":3}])");
}

TEST_CASE_FIXTURE(MineTown, "Loose ores fall as far as they can") {
    Build();
    for (int y : {0, 1}) mine->Get(2, y)->Ore = &settings->OreTypes[0];
    Dig(2, 2);
    Dig(2, 3);
    Listen();
    Dig(2, 1);
    Dig(2, 0);
    CHECK(events == "tool ore seen hit 1-3 tool ore seen hit 0-2 ");
    events.clear();
    Dig(2, 4);
    CHECK(events == "tool seen hit 3-4 2-3 line6");
}

TEST_CASE_FIXTURE(MineTown, "A mine always has a way down") {
    SUBCASE("Nobody slips past a corner") {
        Build({"SSS", "GSG", "SGS", "SSS"});
        CHECK(Letters() == "SSS GSG SHS SSS ");
        CHECK(mine->Get(1, 2)->HP == 3);
    }
    SUBCASE("As many blocks open as it takes") {
        Build({"SSS", "GGG", "GGG", "SSS"});
        std::string letters = Letters();
        CHECK(std::count(letters.begin(), letters.end(), 'H') == 2);
    }
    SUBCASE("However much granite there is, a pickaxe gets through") {
        settings->GridHeight = 7;
        Type('S').Weight = 7;
        Type('G').Weight = 1;
        Type('G').Expand = {1, 1};
        for (std::uint32_t seed = 0; seed < 10; ++seed) {
            Random::Seed(seed);
            Build();
            auto strike = [&] {
                for (auto line = mine->Tiles.rbegin(); line != mine->Tiles.rend(); ++line) {
                    for (const Tile& tile : *line) {
                        bool isInReach = tile->IsVisible && tile->YLocal() < settings->FloorLevel;
                        if (isInReach && Logic(0).CanBePlaced(tile) && Logic(0).Use(tile)) return true;
                    }
                }
                return false;
            };
            while (mine->Depth() < 60 && strike()) {
            }
            CHECK(mine->Depth() >= 60);
        }
    }
}

TEST_CASE_FIXTURE(MineTown, "After a block that can't hold ore, the next one nearly always does") {
    settings->GridWidth = 2;
    settings->OreChance = 0.05f;
    Build();
    Type('A').Weight = 1;
    // For each block from the right its type and how far it spreads, then the luck of those that can hold
    // ore.
    auto isFound = [&](std::vector<double> draws) {
        Random::Script script([&](double, double) {
            double drawn = draws.front();
            if (draws.size() > 1) draws.erase(draws.begin());
            return drawn;
        });
        return mine->GenerateLine(nullptr)[1]->Ore != nullptr;
    };
    CHECK_FALSE(isFound({0, 0, 0, 0, 0.9}));
    CHECK(isFound({0, 0, 1, 0, 0.9}));
    CHECK_FALSE(isFound({0, 0, 1, 0, 0.91}));
}

TEST_CASE_FIXTURE(MineTown, "A record of another mine leaves the fresh one as it is") {
    Build({"SSSS", "SSSS", "SSSS", "SSSS"});
    JsonObject record = mine->Serialize();
    record.Set("o",
               JsonArray(std::vector<JsonObject>{{{"x", 9}, {"y", 70}}, {{"x", 1}, {"y", 2}, {"o", 5}}}));
    auto tiles = JSONHelper::Get<JsonArray>(record, "t");
    int lines = 4;
    SUBCASE("Of another size") {
        lines = 5;
    }
    SUBCASE("With a block that isn't known here") {
        tiles[3].AsObject().Set("b", 4);
    }
    SUBCASE("With a tile at a wrong place") {
        tiles[7].AsObject().Set("y", 9);
    }
    SUBCASE("With nothing to be seen") {
        for (const LooseValue& tile : tiles) tile.AsObject().Remove("v");
    }
    SUBCASE("From beyond all depths") {
        for (const LooseValue& tile : tiles) tile.AsObject().Set("y", 2147483647);
    }
    settings->GridHeight = lines;
    Build()->Deserialize(record);
    CHECK(mine->Tiles.size() == std::size_t(lines));
    CHECK(mine->Depth() == 4);
    CHECK(mine->Get(3, 3)->Y == 3);
    REQUIRE(mine->Ores.size() == 1);
    CHECK(mine->Ores[0]->ToString() == " [3, 0 (0)]");
}

TEST_CASE_FIXTURE(MineTown, "A copied tool strikes by its own settings") {
    EntityMineSettings::Tool& tool = settings->Tools[0];
    REQUIRE(tool.Logic());
    EntityMineSettings::Tool copy = tool;
    CHECK(copy.Logic()->Settings == &copy);
    CHECK(tool.Logic()->Settings == &tool);
}

TEST_CASE_FIXTURE(MineTown, "What a tool strikes") {
    Build({"SASSHS", "GSASSS", "SSSSSS", "SSSSSS"});
    auto targets = [&](int tool, int x, int y) {
        std::string places;
        for (const Tile& tile : Logic(tool).GetTargets(mine, x, y)) {
            places += std::to_string(tile->X) + std::to_string(tile->YLocal()) + " ";
        }
        return places;
    };
    CHECK(targets(0, 2, 0) == "20 ");
    CHECK(targets(0, 2, 9) == "");
    CHECK(targets(1, 2, 0) == "30 40 10 00 ");
    CHECK(targets(1, 1, 1) == "21 31 41 51 ");
    CHECK(targets(2, 0, 0) == "10 01 11 ");
    CHECK(targets(3, 1, 1) == "00 10 20 01 11 21 02 12 22 ");

    // With a pickaxe, and with what goes anywhere, on soil, air and granite.
    CHECK(Logic(0).CanBePlaced(mine, 0, 0));
    CHECK_FALSE(Logic(0).CanBePlaced(mine, 1, 0));
    CHECK_FALSE(Logic(0).CanBePlaced(mine, 0, 1));
    CHECK_FALSE(Logic(2).CanBePlaced(mine, 0, 0));
    CHECK(Logic(3).CanBePlaced(mine, 1, 0));
    CHECK_FALSE(Logic(3).CanBePlaced(mine, 0, 1));
    Listen();
    CHECK_FALSE(Logic(0).Use(mine, 1, 0));
    CHECK_FALSE(Logic(0).Use(mine, 0, 1));
    CHECK(events == "");
}

TEST_CASE_FIXTURE(MineTown, "Ores go into the storage, or lie beside the mine") {
    Build();
    for (int y : {0, 1}) mine->Get(0, y)->Ore = &settings->OreTypes[0];
    Dig(0, 0);
    Dig(0, 1);
    REQUIRE(mine->Ores.size() == 2);
    const_cast<ItemData*>(ItemDatabase::instance()->Item(stone))->ExpOnUse = 2.5f;
    CHECK(mine->GatherOre(mine->Ores[0]));
    CHECK(items->ItemCount(stone) == 1);
    CHECK(items->ItemCount(experience) == 2);

    // No room: it stays until its line goes.
    Add(stone, items->GetStorage(stone)->MaxCapacity() - items->GetStorage(stone)->CurrentAmount());
    CHECK_FALSE(mine->GatherOre(mine->Ores[0]));
    CHECK(mine->Ores.size() == 1);
    while (mine->Ores[0]->YLocal() > 0) mine->NextLine();
    CHECK(ItemObject::Items.empty());
    mine->NextLine();
    CHECK(mine->Ores.empty());
    REQUIRE(ItemObject::Items.size() == 1);
    CHECK(ItemObject::Items[0]->Item()->id() == stone);
    CHECK(items->ItemCount(experience) == 2);
}
