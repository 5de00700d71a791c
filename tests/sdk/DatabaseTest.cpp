#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "tests/sdk/ItemsTown.h"

namespace {

using Result = EntityData::CanBuyResult;

struct Shop : ItemsTown {
    EntityData* house = const_cast<EntityData*>(EntityDatabase::instance()->Item("house"));

    static EntityBuildData Pack(int level, int most, int price = 0) {
        EntityBuildData pack;
        pack.level = level;
        pack.maxSelfCount = most;
        pack.price = price;
        return pack;
    }
    void Own(int count) {
        while (int(player->Entities->GetEntities(house).size()) < count) EntityBase::Create(house, {}, 0, player->Entities);
    }
    void SetLevel(int level) { player->SetLevel(level); }
};

}  // namespace

TEST_CASE_FIXTURE(Shop, "the pack that applies depends on the level and on what the player owns") {
    house->shopPacks = {Pack(1, 2, 100), Pack(5, 4, 300)};
    struct Case {
        int level, owned;
        const char* message;
        int price;
    };
    for (Case c : {Case{3, 0, "Success", 100}, {3, 2, "FailInsufficientLevel", 300}, {5, 2, "Success", 300},
                   {5, 4, "FailInsufficientLevel", 0}}) {
        CAPTURE(c.level);
        CAPTURE(c.owned);
        SetLevel(c.level);
        Own(c.owned);
        CHECK(house->CanBuy().Message == c.message);
        CHECK(house->GetPrice()->Count == c.price);
    }
    CHECK(house->SellPrice()->Count == 300);
    house->shopPacks = {Pack(1, 0)};
    CHECK(house->CanBuy() == Result::Success);
    house->shopPacks = {Pack(1, -1)};
    house->shopPacks[0].Parent = EntityDatabase::instance()->Item("bakery");
    house->shopPacks[0].minParentCount = 1;
    house->shopPacks[0].PopulationRequired = 5;
    CHECK(house->CanBuy().Message == "FailNeedParent, FailPoplulationLimit");
    house->shopPacks.clear();
    CHECK(house->CanBuy().Message == "FailNotBuyable");
    CHECK(house->GetMinLevel() == -1);
}

TEST_CASE_FIXTURE(Shop, "a house is refused when the town is full") {
    auto* values = Create<FilterValuesLocalData>();
    Content::Add(values);
    values->SetValue("population", 4);
    house->shopPacks = {Pack(1, -1)};
    house->GetSettings<ComponentFilterSettings>()->FilterDataLocal = {values};
    Population& people = *player->Population;
    people.SetLimit(9);
    Own(1);
    CHECK(people.population() == 4);
    CHECK(house->CanBuy() == Result::Success);
    Own(2);
    CHECK(house->CanBuy().Message == "FailPopulationLimit");
    // However often it says that it is there, it counts once.
    EntityBase* last = player->Entities->GetEntities().back();
    Population::OnEntityAppear(last, 1);
    CHECK(people.population() == 8);
    last->Destroy(false, true);
    CHECK(people.population() == 4);
}

TEST_CASE_FIXTURE(Shop, "a level brings new types, more of the old ones, and recipes") {
    auto* bakery = const_cast<EntityData*>(EntityDatabase::instance()->Item("bakery"));
    house->shopPacks = {Pack(1, 2), Pack(3, 5)};
    bakery->shopPacks = {Pack(3, 1)};
    const_cast<EntityData*>(EntityDatabase::instance()->Item("sheep"))->shopPacks = {Pack(1, -1)};
    ItemDatabase::instance()->Item("bread")->GetRecipe(bakery)->Level = 3;
    EntityDatabase::NewsReport news = EntityDatabase::GetNews(3);
    REQUIRE(news.NewEntities.size() == 1);
    CHECK(news.NewEntities[0] == bakery);
    REQUIRE(news.IncreasedCapacity.size() == 1);
    CHECK(news.IncreasedCapacity[0].Count == 3);
    REQUIRE(news.NewReceipes.size() == 1);
    CHECK(news.NewReceipes[0]->name == "bread");
}

TEST_CASE_FIXTURE(ItemsTown, "items are found by their tags and know their worth") {
    ItemDatabase& table = *ItemDatabase::instance();
    CHECK(table.GetByTag("Crop").size() == 1);
    CHECK(table.GetByTag("Crop")[0]->name == "wheat");
    CHECK(&table.GetByTag(1 << 5) == &table.GetByTag("no such tag"));
    CHECK(table.Item("bread")->GotTag("Baked"));
    CHECK_FALSE(table.Item("bread")->GotTag("Crop"));
    // A gem is worth 50 coins.
    auto* plank = const_cast<ItemData*>(table.Item("plank"));
    for (auto [coins, gems] : {std::pair{0, 0}, {1, 1}, {50, 1}, {51, 2}, {125, 3}}) {
        plank->BasicPrice = coins;
        CHECK(plank->hardPrice() == gems);
    }
    CHECK(table.Item(12345) == nullptr);
    CHECK(table.GetIDByName("Bread") == -1);
}
