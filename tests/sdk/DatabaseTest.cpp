/*
 * Checks the tables of items and entities: what may be bought and at what price, what a new level
 * brings, who makes an item, and how settings and named values are found. Tests with a fixture
 * change rows of a ready town in place. Others clear the content and read small texts of their
 * own, to see how defaults are layered and how faults are reported. A purchase depends on the
 * packs, the player's level and the entities that stand in the town, so the order of building and
 * checking matters.
 */
#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Database/DBComponentManager.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"
#include "tests/sdk/ItemsTown.h"

namespace {

using Result = EntityData::CanBuyResult;

// Gives tests a house whose packs they write themselves, and a way to fill the town with such
// houses.
struct Shop : ItemsTown {
    EntityData* house = Row("house");

    // A most of 0 or -1 sets no limit to the number owned.
    static EntityBuildData Pack(int level, int most, int price = 0) {
        EntityBuildData pack;
        pack.level = level;
        pack.maxSelfCount = most;
        pack.price = price;
        return pack;
    }
    // Only ever builds. A smaller count than the town has already changes nothing, so tests must
    // ask for rising numbers.
    void Own(int count) {
        while (int(player->Entities->GetEntities(house).size()) < count) Build(house);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Shop, "the pack that applies depends on the level and on what the player owns") {
    // The first pack covers the first 2 houses and the second one goes up to 4. With 2 owned, the
    // price is already that of the second pack, even while its level is out of reach. With 4 owned
    // no pack is left: the price is 0 and the refusal is the one for a level.
    house->shopPacks = {Pack(1, 2, 100), Pack(5, 4, 300)};
    struct Case {
        int level, owned;
        const char* message;
        int price;
    };
    // The cases share one town, so the owned numbers may only rise from row to row.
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
    // All packs are used up, yet a house still sells at the 300 of the last one.
    CHECK(house->SellPrice()->Count == 300);
    house->shopPacks = {Pack(1, 0)};
    // The player owns 4 houses by now, so a limit of 0 is no limit.
    CHECK(house->CanBuy() == Result::Success);
    house->shopPacks = {Pack(1, -1)};
    house->shopPacks[0].Parent = Row("bakery");
    house->shopPacks[0].minParentCount = 1;
    house->shopPacks[0].PopulationRequired = 5;
    // All reasons are given at once, joined by a comma. The second one is for a pack that asks for
    // more people. It differs by one letter from FailPopulationLimit, the reason given when the
    // town is full, so the two are easily mixed up.
    CHECK(house->CanBuy().Message == "FailNeedParent, FailPoplulationLimit");
    house->shopPacks.clear();
    CHECK(house->CanBuy().Message == "FailNotBuyable");
    // Without packs there is no level to name, hence -1.
    CHECK(house->GetMinLevel() == -1);
}

TEST_CASE_FIXTURE(Shop, "a house is refused when the town is full") {
    auto* values = Create<FilterValuesLocalData>();
    Content::Add(values);
    // Each house brings 4 people. With a limit of 9, a second house fits, as 4 + 4 = 8, and a
    // third doesn't, as it would make 12.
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
    // Two houses of 4. The repeated notice must not make it 12, and when the house goes, its
    // people are taken off just once.
    CHECK(people.population() == 8);
    last->Destroy(false, true);
    CHECK(people.population() == 4);
}

TEST_CASE_FIXTURE(Shop, "a level brings new types, more of the old ones, and recipes") {
    EntityData* bakery = Row("bakery");
    house->shopPacks = {Pack(1, 2), Pack(3, 5)};
    bakery->shopPacks = {Pack(3, 1)};
    // On sale since level 1 and without a limit, so the sheep must not appear in the news of level
    // 3.
    Row("sheep")->shopPacks = {Pack(1, -1)};
    ItemDatabase::instance()->Item("bread")->GetRecipe(bakery)->Level = 3;
    EntityDatabase::NewsReport news = EntityDatabase::GetNews(3);
    REQUIRE(news.NewEntities.size() == 1);
    CHECK(news.NewEntities[0] == bakery);
    REQUIRE(news.IncreasedCapacity.size() == 1);
    // The limit for houses rises from 2 to 5, and the news give the difference.
    CHECK(news.IncreasedCapacity[0].Count == 3);
    REQUIRE(news.NewReceipes.size() == 1);
    CHECK(news.NewReceipes[0]->name == "bread");
}

TEST_CASE_FIXTURE(ItemsTown, "items are found by their tags and know their worth") {
    ItemDatabase& table = *ItemDatabase::instance();
    CHECK(table.GetByTag("Crop").size() == 1);
    CHECK(table.GetByTag("Crop")[0]->name == "wheat");
    // Both lookups find nothing and return the same empty list, not a new one each, so callers can
    // hold the reference.
    CHECK(&table.GetByTag(1 << 5) == &table.GetByTag("no such tag"));
    CHECK(table.Item("bread")->GotTag("Baked"));
    CHECK_FALSE(table.Item("bread")->GotTag("Crop"));
    // A gem is worth 50 coins.
    auto* plank = const_cast<ItemData*>(table.Item("plank"));
    // Rounded up to whole gems: 51 coins cost 2 and 125 cost 3. Only a price of 0 is free.
    for (auto [coins, gems] : {std::pair{0, 0}, {1, 1}, {50, 1}, {51, 2}, {125, 3}}) {
        plank->BasicPrice = coins;
        CHECK(plank->hardPrice() == gems);
    }
    CHECK(table.Item(12345) == nullptr);
    // Names are matched with their case, and -1 stands for no such item.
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
    // The lists follow a change of the recipe at once, without a rebuild of the table.
    CHECK(table.GetProducers(bread).empty());
    CHECK(table.GetProduced(bakery->id).size() == 1);
    // The bakery still counts as a user of bread, though it no longer makes any.
    CHECK(table.GetUsers(bread) == EntityDatabase::Rows{bakery});
}

TEST_CASE_FIXTURE(ItemsTown, "a row has one settings object for each component of its category") {
    EntityData* row = Row("bakery");
    Ref<ComponentJobQueueSettings> queue = row->GetSettings<ComponentJobQueueSettings>();
    CHECK(row->SettingsList().size() == 3);
    row->SetChanged();
    // A change notice keeps the settings objects, so references that others hold stay good.
    CHECK(row->GetSettings<ComponentJobQueueSettings>() == queue);

    auto* copy = static_cast<EntityData*>(row->Duplicate(140));
    CHECK(copy->name == "EntityData140");
    CHECK(copy->SettingsList().size() == 3);
    // The copy gets a settings object of its own, with an empty list of recipes. The 2 recipes
    // stay with the original.
    CHECK(copy->GetSettings<ComponentJobQueueSettings>()->RecipeList.empty());
    CHECK(queue->RecipeList.size() == 2);

    // Counted after the copy was made, so the number includes its settings, and exactly one object
    // has to go with the change of category.
    std::size_t known = Content::All<ComponentJobQueueSettings>().size();
    row->SetCategory(EntityCategory::House);
    // The new category has no job queue, so the settings are destroyed, and the Ref that was held
    // turns null.
    CHECK(!queue);
    CHECK(Content::All<ComponentJobQueueSettings>().size() == known - 1);
    CHECK(row->SettingsList().size() == 1);
    CHECK(row->GetSettings<ComponentFilterSettings>());
    // The copy was made by this test and belongs to no fixture, so it is removed here.
    DestroyNow(copy);
}

TEST_CASE_FIXTURE(ItemsTown, "a behaviour brings the components that it and its bases need, each once") {
    ClassInfo building, shop;
    building.Text("components", "ComponentFilter ComponentAnimator");
    // Stands for a class that derives from building, so its needs are its own component plus the
    // two of its base.
    shop.Text("components", "ComponentJobQueue").base = &building;
    std::vector<Ref<iComponent>> components;
    // The second pass finds all three there already and must add none.
    for (int i = 0; i < 2; ++i) {
        EntityDatabase::CategorySettings::CheckRequiredComponents(&shop, components);
        REQUIRE(components.size() == 3);
    }
    // The needs of the class itself come before those of its base. The entries are the table's own
    // components, not new objects.
    CHECK(components[0]->NameShort() == "JOB");
    CHECK(components[1] == EntityDatabase::instance()->Components()->GetComponents()[2]);
}

TEST_CASE("what a row doesn't give is as its category has it, and else as the table has it") {
    TestGame game;
    Scenes::Clear();
    Content::Clear();
    // Three layers for the same settings. The table gives 1 basic slot and at most 4, the category
    // raises the maximum to 6 and turns the bonus on, and the hut sets 2 basic slots and turns the
    // bonus off. The bakery gives nothing, so it ends with 1, 6 and yes, and the hut with 2, 6 and
    // no.
    CHECK(Content::Read(R"(
ComponentJobQueue JOB
ComponentAnimator ANIM
EntityDatabase entities
    components JOB ANIM
    settings
        - ComponentJobQueueSettings
            queueSlotsBasic 1
            queueSlotsMax 4
    categorySettings
        -
            category Factory
            Components JOB ANIM
            settings
                - ComponentJobQueueSettings
                    queueSlotsMax 6
                    UseBonusTime yes
                - ComponentAnimatorSettings
                    States
                        - PRODUCE work
AnimatorController building
    states
        -
            name work
template shed
    component Animator
        controller building
EntityData bakery
    id 1
    category Factory
    prefab shed
EntityData hut
    id 2
    category Factory
    prefab shed
    settings
        - ComponentJobQueueSettings
            queueSlotsBasic 2
            UseBonusTime no
)",
                        "test"));
    auto* table = Content::Find<EntityDatabase>("entities");
    struct {
        const char* name;
        int basic, most;
        bool hasBonus;
    } cases[] = {{"bakery", 1, 6, true}, {"hut", 2, 6, false}};
    for (const auto& [name, basic, most, hasBonus] : cases) {
        CAPTURE(name);
        auto* jobs = table->Item(name)->GetSettings<ComponentJobQueueSettings>();
        CHECK(jobs->queueSlotsBasic == basic);
        CHECK(jobs->queueSlotsMax == most);
        CHECK(jobs->UseBonusTime == hasBonus);
        // Neither row mentions an animator, so its settings come from the category alone.
        auto* looks = table->Item(name)->GetSettings<ComponentAnimatorSettings>();
        REQUIRE(looks->Find(EntityState::PRODUCE));
        CHECK(looks->Find(EntityState::PRODUCE)->Name == "work");
    }
}

TEST_CASE("what names a row in a wrong way is reported, and the game can go on") {
    TestGame game;
    game.ExpectError("");
    Scenes::Clear();
    Content::Clear();
    // The bakery has no id, so reading fails, but the row has to exist all the same, with the
    // settings of its category.
    CHECK(!Content::Read(R"(
ComponentJobQueue JOB
EntityDatabase entities
    components JOB
    categorySettings
        -
            category Factory
            Components JOB
template shed
EntityData bakery
    category Factory
    prefab shed
)",
                         "test"));
    // The town may have one that stands there from the start.
    CHECK(Content::Find<EntityData>("bakery")->GetSettings<ComponentJobQueueSettings>());
    auto* board = Create<EntityBoard>();
    CHECK(!Content::ReadFields(*board, "taskGenerator 99", "board"));
    // The place in the message is made from the name passed to ReadFields and the line within its
    // text.
    CHECK(Content::Faults().back() == "board:1: There is no TaskData with the id 99");
    DestroyNow(board);
}

TEST_CASE("wrong rows are reported with their place") {
    const std::string items =
        "ItemDatabase items\n    Tags Crop\n    bankCurrency gem\nItemData gem\n    id 2\n    BasicPrice "
        "50\n    Category Currency\n";
    const std::string ruby = items + "ItemData ruby\n    Category Currency\n";
    const std::string hut = "template shed\nEntityData hut\n    id 1\n    category House\n    prefab shed\n";
    const std::string repair = R"(QuestData mend
    order mend
template mend
    component QuestActionsOrder
        Acts
            - QuestActions
                Stages
                    - QuestLogicRepairEntity
                        Target hut
)";
    const std::string bakery = R"(template shed
ComponentJobQueue JOB
ComponentFilter FLT
EntityDatabase entities
    components JOB FLT
    settings
        - ComponentJobQueueSettings
            CraftType ItemCraft
        - ComponentFilterSettings
            CurrentFilters
                -
                    Global FilterValuesGlobalData
                        ValueNames Type Name
                            - Int population
                            - Bool isOpen
                            - Entity animal
    categorySettings
        -
            category Factory
            Components JOB FLT
EntityData bakery
    id 1
    category Factory
    prefab shed
    settings
        - )";
    const std::string values = bakery + "ComponentFilterSettings\n            values\n                - ";
    struct {
        // A complete content text and the one message it must cause. The id that a message offers
        // is one above those in use: with gem at 2 it is 3, though 1 is unused as well.
        std::string text, fault;
    } cases[] = {
        {"template sign\n    component UILocale\n        tag wellcome\n",
         "test:3: There is no text \"wellcome\""},
        {ruby + "    id 2\n", "test:8: \"ruby\" has the id of \"gem\". 3 is free"},
        {ruby, "test:8: \"ruby\" needs an id from 0 to 99999. 3 is free"},
        {ruby + "    id 2000000000\n", "test:8: \"ruby\" needs an id from 0 to 99999. 3 is free"},
        {items + "ItemData pearl\n    id 3\n    Category Currency\n",
         "test:8: \"pearl\" needs the texts \"pearl\" and \"pearl_info\" in each file of Languages"},
        {ruby + "    id 3\n    Tags Crop Tall\n", "test:8: \"ruby\" has the unknown tag \"Tall\""},
        {items + "ItemData ruby\n    id 3\n", "test:8: \"ruby\" has no Category, so no storage takes it"},
        {items + "ItemDatabase more\n", "test:8: There is another ItemDatabase, \"items\""},
        {"ItemDatabase items\n", "test:1: \"items\" needs a bankCurrency with a BasicPrice above 0"},
        {hut + "    shopPacks\n        - 5 10\n        - 2 20\n",
         "test:2: \"hut\" needs its shopPacks in the order of their levels"},
        {hut + "    shopPacks\n        - 5\n",
         "test:2: \"hut\" would be sold for nothing: one of its shopPacks has no price"},
        // The table is asked, wherever it stands.
        {repair + hut + "EntityDatabase entities\n    DefaultBehaviour EntityStatic\n",
         "test:1: QuestLogicRepairEntity: Target does not implement interface EntityDatabase.IUnlockable"},
        {bakery + "ComponentJobQueueSettings\n            RecipeList\n                -\n                    "
                  "Time 5\n",
         "test:26: A recipe has no item that it makes"},
        {items + bakery + "ComponentJobQueueSettings\n            RecipeList\n                - gem\n",
         "test:33: \"gem\" would be made of nothing, at once. Give it a recipe here or in its own row"},
        {values + "population many\n", "test:26: \"population\" needs a value of the kind Int, not \"many\""},
        {values + "isOpen true\n", "test:26: \"isOpen\" needs a value of the kind Bool, not \"true\""},
        {values + "animal dragon\n", "test:26: \"animal\" needs a value of the kind Entity, not \"dragon\""},
        {values + "popluation 5\n",
         "test:26: There is no value \"popluation\". The ValueNames in the settings of its table or category "
         "name them all"},
    };
    TestGame game;
    game.ExpectError("test:");
    for (const auto& [text, fault] : cases) {
        // Each case starts from nothing, or rows with the same names would meet those of the case
        // before.
        Scenes::Clear();
        Content::Clear();
        CHECK(!Content::Read(text, "test"));
        // Exactly one fault: a wrong row must not draw further messages after it.
        REQUIRE(Content::Faults().size() == 1);
        CHECK(Content::Faults()[0] == fault);
    }
}

TEST_CASE_FIXTURE(ItemsTown, "named values of a row") {
    const EntityData* house = EntityDatabase::instance()->Item("house");
    CHECK(FilterValues::GetValue<int>(house, "max", -1) == -1);
    auto* data = Create<FilterValuesLocalData>();
    Content::Add(data);
    using ValueType = FilterValuesGlobalData::ValueType;
    // The names and their kinds are given before the values are read, because Read takes the same
    // object as the source of the names.
    data->ValueNames = {{"max", ValueType::Int},
                        {"lives", ValueType::String},
                        {"look", ValueType::String},
                        {"animal", ValueType::Entity},
                        {"speed", ValueType::Float}};
    for (auto [name, text] :
         {std::pair{"max", "0"}, {"lives", "3"}, {"look", "tall"}, {"animal", "sheep"}, {"speed", "0.75"}}) {
        data->Read(name, text, *data);
    }
    house->GetSettings<ComponentFilterSettings>()->FilterDataLocal = {data};
    // A stored 0 counts, and only a name that isn't there gives the fallback.
    CHECK(FilterValues::GetValue<int>(house, "max", -1) == 0);
    CHECK(FilterValues::GetValue<int>(house, "min", -1) == -1);
    // The text "3" is read as a number, even for a type of one byte, where the character itself
    // would be 51. A text that is no number, like "tall", gives the fallback.
    CHECK(FilterValues::GetValue<std::uint8_t>(house, "lives", 1) == 3);
    CHECK(FilterValues::GetValue<int>(house, "look", 7) == 7);
    CHECK(FilterValues::GetValue<float>(house, "speed", 0.5f) == 0.75f);
    CHECK(FilterValues::GetValue<const EntityData*>(house, "animal") ==
          EntityDatabase::instance()->Item("sheep"));
    // The name exists, but it leads to an entity, so asking for an item gives null.
    CHECK(FilterValues::GetValue<const ItemData*>(house, "animal") == nullptr);
    // The values belong to the house alone, so another row gets the fallback for the same name.
    CHECK(FilterValues::GetValue<int>(EntityDatabase::instance()->Item("sheep"), "max", -1) == -1);
}
