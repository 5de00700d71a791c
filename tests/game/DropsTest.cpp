#include "engine/base/Random.h"
#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/Producers.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "tests/sdk/ItemsTown.h"

namespace {

using Mode = DropSetting::DropMode;
using Drops = std::vector<DropSetting::ItemDropSetting>;

SharedItem One(int id) {
    return Item::Make(id, 1);
}

// The table's list drops wood, weight 6; the house's own list bread and stone, weights 1 and 1.
DropSettings Table(Mode mode, int sharedChance, int ownChance) {
    DropSettings table;
    table.DropChanceDefault.Mode = mode;
    table.DropChanceDefault.Chance = std::uint8_t(sharedChance);
    table.DropChanceDefault.Items = {{One(ItemsTown::wood), 6}};
    DropSetting own{
        .Key = "house", .Chance = std::uint8_t(ownChance), .CustomChance = true, .UseDefaults = false};
    own.Items = Drops{{One(ItemsTown::bread), 1}, {One(ItemsTown::stone), 1}};
    table.DropChance = {own, {.Key = "bakery"}};
    table.Prepare();
    return table;
}

}  // namespace

TEST_CASE_FIXTURE(ItemsTown, "each mode drops its shares, and says so beforehand") {
    struct Case {
        Mode mode;
        int sharedChance, ownChance;
        const char* key;
        double wood, bread;
    };
    for (const Case& c :
         {Case{Mode::Override, 100, 50, "house", 0, 0.25}, Case{Mode::Override, 40, 50, "bakery", 0.4, 0},
          Case{Mode::Merge, 100, 100, "house", 0.75, 0.125},
          Case{Mode::Merge, 50, 100, "house", 0.375, 0.125}, Case{Mode::DropBoth, 100, 50, "house", 1, 0.25},
          Case{Mode::DropBoth, 30, 0, "bakery", 0.3, 0}}) {
        CAPTURE(int(c.mode));
        CAPTURE(c.key);
        DropSettings table = Table(c.mode, c.sharedChance, c.ownChance);
        Random::Seed(1);
        constexpr int draws = 20000;
        std::map<int, int> counts;
        for (int i = 0; i < draws; ++i) {
            for (const SharedItem& item : table.GetItem(c.key)) ++counts[item->id()];
        }
        CHECK(counts[wood] / double(draws) == doctest::Approx(c.wood).epsilon(0.02));
        CHECK(counts[bread] / double(draws) == doctest::Approx(c.bread).epsilon(0.04));
        auto promised = [&](int id) {
            for (const auto& info : table.GetAllKeys(ItemDatabase::instance()->Item(id))) {
                if (info.Key == c.key) return double(info.Chance);
            }
            return 0.0;
        };
        CHECK(promised(wood) == doctest::Approx(c.wood));
        CHECK(promised(bread) == doctest::Approx(c.bread));
    }
}

TEST_CASE_FIXTURE(ItemsTown, "a table follows the database") {
    DropSettings table;
    table.DropChance = {{.Key = "A", .Items = {{One(wood), 1}}}, {.Key = "C"}};
    table.Init({"B", "A"});
    REQUIRE(table.DropChance.size() == 2);
    CHECK(table.DropChance[0].Key == "B");
    CHECK(table.DropChance[1].Items.size() == 1);
}

TEST_CASE_FIXTURE(ItemsTown, "collecting drops into the own town only, and never more than fits") {
    auto* dropper = Scenes::Active()->AddObject("drops")->AddComponent<ToolsDropper>();
    dropper->FactoryDrops.DropChanceDefault.Items = {{Item::Make(stone, 2), 1}};
    EntityBase* bakery = Build(Row("bakery"));
    CHECK(dropper->OnProducerCollect(bakery));
    CHECK(items->ItemCount(stone) == 2);
    // Decorations have no table.
    CHECK(dropper->OnProducerCollect(
        EntityBase::Create(EntityDatabase::instance()->Item("sheep"), {}, 0, player->Entities)));
    items->AddItem(stone, 100, nullptr, StatisticTag::DEBUG, ProcessMethod::Truncate);
    int before = items->ItemCount(stone);
    CHECK_FALSE(dropper->OnProducerCollect(bakery));
    CHECK(items->ItemCount(stone) == before);
    Player* friendly = Player::Create();
    CHECK(ToolsDropper::Drop(friendly, dropper->FactoryDrops, "bakery", nullptr, false, false,
                             DisplayType::Normal));
    CHECK(items->ItemCount(stone) == before);

    Frames(2);
    const ItemData* row = ItemDatabase::instance()->Item(bread);
    std::vector<Extensions::Producer> producers = Extensions::GetProducers(row);
    REQUIRE(producers.size() == 1);
    CHECK(producers[0].Object == bakery->ViewGameObject());
    CHECK(Extensions::GetProducerTypes(ItemDatabase::instance()->Item(stone)).size() == 1);
}

TEST_CASE_FIXTURE(ItemsTown, "every tap of a clicker gives experience, and what its kind drops") {
    auto* dropper = Scenes::Active()->AddObject("drops")->AddComponent<ToolsDropper>();
    dropper->ClickerExperienceGain = 2;
    auto drop = [](const char* key, int id) {
        return DropSetting{.Key = key, .UseDefaults = false, .Items = Drops{{One(id), 1}}};
    };
    dropper->ClickerDrops.DropChance = {drop("3", wood), drop("3_big", stone)};
    struct Tap {
        std::optional<int> group;
        const char* postfix;
        int wood, stone;
    };
    int taps = 0;
    int before = items->ItemCount(experience);
    for (const Tap& tap :
         {Tap{3, "", 1, 0}, {3, "big", 1, 1}, {3, "unknown", 1, 1}, {4, "", 1, 1}, {{}, "big", 1, 1}}) {
        CAPTURE(tap.postfix);
        CHECK(dropper->OnClickerTapped(tap.group, tap.postfix, nullptr));
        CHECK(items->ItemCount(wood) == tap.wood);
        CHECK(items->ItemCount(stone) == tap.stone);
        CHECK(items->ItemCount(experience) == before + 2 * ++taps);
    }
}

TEST_CASE_FIXTURE(ItemsTown, "a building's only drop can be set, and is found again as its source") {
    auto* dropper = Scenes::Active()->AddObject("drops")->AddComponent<ToolsDropper>();
    dropper->FactoryDrops.DropChanceDefault.Items = {{One(wood), 1}};
    const EntityData* bakery = Row("bakery");
    REQUIRE(ToolsDropper::GetEntityDrop(bakery).size() == 1);
    CHECK(ToolsDropper::GetEntityDrop(bakery)[0]->id() == wood);
    dropper->ForceAddDrop(EntityCategory::House, "bakery", One(bread));
    CHECK(ToolsDropper::GetEntityDrop(bakery)[0]->id() == wood);
    dropper->ForceAddDrop(EntityCategory::Factory, "bakery", One(bread));
    CHECK(ToolsDropper::GetEntityDrop(bakery)[0]->id() == bread);
    CHECK(ToolsDropper::GetDroppers(ItemDatabase::instance()->Item(bread)) == std::vector{bakery});

    // Only what a building in the town makes counts as found.
    CHECK(ToolsDropper::GetAllDropItems().empty());
    Build(bakery);
    Frames(2);
    CHECK(ToolsDropper::GetAllDropItems() == std::vector{int(bread)});
}
