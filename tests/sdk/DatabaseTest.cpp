#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Database/DBComponentManager.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"
#include "tests/sdk/ItemsTown.h"

namespace {

using Result = EntityData::CanBuyResult;

struct Shop : ItemsTown {
    EntityData* house = Row("house");

    static EntityBuildData Pack(int level, int most, int price = 0) {
        EntityBuildData pack;
        pack.level = level;
        pack.maxSelfCount = most;
        pack.price = price;
        return pack;
    }
    void Own(int count) {
        while (int(player->Entities->GetEntities(house).size()) < count) Build(house);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Shop, "the pack that applies depends on the level and on what the player owns") {
    house->shopPacks = {Pack(1, 2, 100), Pack(5, 4, 300)};
    struct Case {
        int level, owned;
        const char* message;
        int price;
    };
    for (Case c : {Case{3, 0, "Success", 100},
                   {3, 2, "FailInsufficientLevel", 300},
                   {5, 2, "Success", 300},
                   {5, 4, "FailInsufficientLevel", 0}}) {
        CAPTURE(c.level);
        CAPTURE(c.owned);
        player->SetLevel(c.level);
        Own(c.owned);
        CHECK(house->CanBuy().Message == c.message);
        CHECK(house->GetPrice()->Count == c.price);
    }
    CHECK(house->SellPrice()->Count == 300);
    house->shopPacks = {Pack(1, 0)};
    CHECK(house->CanBuy() == Result::Success);
    house->shopPacks = {Pack(1, -1)};
    house->shopPacks[0].Parent = Row("bakery");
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
    EntityData* bakery = Row("bakery");
    house->shopPacks = {Pack(1, 2), Pack(3, 5)};
    bakery->shopPacks = {Pack(3, 1)};
    Row("sheep")->shopPacks = {Pack(1, -1)};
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

TEST_CASE_FIXTURE(ItemsTown, "what makes an item, and what a type makes") {
    EntityDatabase& table = *EntityDatabase::instance();
    auto* bakery = table.Item("bakery");
    CHECK(table.GetProducers(bread) == EntityDatabase::Rows{bakery});
    CHECK(table.GetProducer(wood) == nullptr);
    CHECK(table.GetProducers(-1).empty());
    CHECK(table.GetProduced(bakery->id).size() == 2);
    // A recipe of negative time is there, but no way to get the item.
    ItemDatabase::instance()->Item(bread)->GetRecipe(bakery)->Time = -1;
    CHECK(table.GetProducers(bread).empty());
    CHECK(table.GetProduced(bakery->id).size() == 1);
    CHECK(table.GetUsers(bread) == EntityDatabase::Rows{bakery});
}

TEST_CASE_FIXTURE(ItemsTown, "a row has one settings object for each component of its category") {
    EntityData* row = Row("bakery");
    Ref<ComponentJobQueueSettings> queue = row->GetSettings<ComponentJobQueueSettings>();
    CHECK(row->SettingsList().size() == 3);
    row->SetChanged();
    CHECK(row->GetSettings<ComponentJobQueueSettings>() == queue);

    auto* copy = static_cast<EntityData*>(row->Duplicate(140));
    CHECK(copy->name == "EntityData140");
    CHECK(copy->SettingsList().size() == 3);
    CHECK(copy->GetSettings<ComponentJobQueueSettings>()->RecipeList.empty());
    CHECK(queue->RecipeList.size() == 2);

    std::size_t known = Content::All<ComponentJobQueueSettings>().size();
    row->SetCategory(EntityCategory::House);
    CHECK(!queue);
    CHECK(Content::All<ComponentJobQueueSettings>().size() == known - 1);
    CHECK(row->SettingsList().size() == 1);
    CHECK(row->GetSettings<ComponentFilterSettings>());
    DestroyNow(copy);
}

TEST_CASE_FIXTURE(ItemsTown, "a behaviour brings the components that it and its bases need, each once") {
    ClassInfo building, shop;
    building.Text("components", "ComponentFilter ComponentAnimator");
    shop.Text("components", "ComponentJobQueue").base = &building;
    std::vector<Ref<iComponent>> components;
    for (int i = 0; i < 2; ++i) {
        EntityDatabase::CategorySettings::CheckRequiredComponents(&shop, components);
        REQUIRE(components.size() == 3);
    }
    CHECK(components[0]->NameShort() == "JOB");
    CHECK(components[1] == EntityDatabase::instance()->Components()->GetComponents()[2]);
}

TEST_CASE("wrong rows are reported with their place") {
    const std::string items =
        "ItemDatabase items\n    Tags Crop\n    bankCurrency gem\nItemData gem\n    id 2\n    BasicPrice "
        "50\n";
    struct {
        std::string text, fault;
    } cases[] = {
        {items + "ItemData ruby\n    id 2\n", "test:7: \"ruby\" has the id of \"gem\""},
        {items + "ItemData ruby\n", "test:7: \"ruby\" needs an id from 0 to 99999"},
        {items + "ItemData ruby\n    id 2000000000\n", "test:7: \"ruby\" needs an id from 0 to 99999"},
        {items + "ItemData corn\n    id 3\n    Tags Crop Tall\n",
         "test:7: \"corn\" has the unknown tag \"Tall\""},
        {"ItemDatabase items\n", "test:1: \"items\" needs a bankCurrency with a BasicPrice above 0"},
        {"EntityData hut\n    id 1\n    shopPacks\n        - 5 10\n        - 2 20\n",
         "test:1: The shop packs of \"hut\" must stand in the order of their levels"},
        {"ComponentJobQueueSettings job\n    CraftType ItemCraft\n    RecipeList\n        -\n            "
         "Time 5\n",
         "test:1: A recipe has no item that it makes"},
        {"ComponentJobQueueSettings job\n    CraftType ItemGrow\n    RecipeList\n        -\n",
         "test:1: A recipe has no item that it makes"},
        {items + "ItemData jug\n    id 3\nComponentJobQueueSettings job\n    CraftType ItemCraft\n    "
                 "RecipeList\n"
                 "        -\n            Item jug\n            useDefault yes\n",
         "test:9: \"jug\" has no recipe of its own to use here"},
        {"FilterValuesLocalData hut\n    values\n        - Int population many\n",
         "test:1: \"many\" is no fitting value of \"population\""},
        {"FilterValuesLocalData hut\n    values\n        - Bool isOpen true\n",
         "test:1: \"true\" is no fitting value of \"isOpen\""},
        {"FilterValuesLocalData hut\n    values\n        - Entity animal dragon\n",
         "test:1: There is no EntityData \"dragon\""},
    };
    TestGame game;
    for (const auto& [text, fault] : cases) {
        Scenes::Clear();
        Content::Clear();
        CHECK(!Content::Read(text, "test"));
        REQUIRE(Content::Faults().size() == 1);
        CHECK(Content::Faults()[0] == fault);
    }
}

TEST_CASE_FIXTURE(ItemsTown, "named values of a row") {
    const EntityData* house = EntityDatabase::instance()->Item("house");
    CHECK(FilterValues::GetValue<int>(house, "max", -1) == -1);
    REQUIRE(Content::Read(
        "FilterValuesLocalData values\n    values\n        - Int max 0\n        - String lives 3\n"
        "        - String look tall\n        - Entity animal sheep\n        - Float speed 0.75\n",
        "test"));
    house->GetSettings<ComponentFilterSettings>()->FilterDataLocal = {
        Content::Find<FilterValuesLocalData>("values")};
    CHECK(FilterValues::GetValue<int>(house, "max", -1) == 0);
    CHECK(FilterValues::GetValue<int>(house, "min", -1) == -1);
    CHECK(FilterValues::GetValue<std::uint8_t>(house, "lives", 1) == 3);
    CHECK(FilterValues::GetValue<int>(house, "look", 7) == 7);
    CHECK(FilterValues::GetValue<float>(house, "speed", 0.5f) == 0.75f);
    CHECK(FilterValues::GetValue<const EntityData*>(house, "animal") ==
          EntityDatabase::instance()->Item("sheep"));
    CHECK(FilterValues::GetValue<const ItemData*>(house, "animal") == nullptr);
    CHECK(FilterValues::GetValue<int>(EntityDatabase::instance()->Item("sheep"), "max", -1) == -1);
}
