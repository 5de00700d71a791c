#include "sdk/Scripts/Items/PlayerItems.h"

#include <doctest/doctest.h>

#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Items/StorageExtension.h"
#include "sdk/Scripts/User/Player.h"
#include "tests/sdk/ItemsTown.h"

using Storage = PlayerItems::Storage;

TEST_CASE("the room test promises the size, an addition may take one place more") {
    struct Case {
        ProcessMethod method;
        int held, count;
        bool hasRoom, isAdded;
        int total;
    };
    const Case cases[] = {
        {ProcessMethod::Reject, 50, 10, true, true, 60},   {ProcessMethod::Reject, 50, 11, false, true, 61},
        {ProcessMethod::Reject, 50, 12, false, false, 50}, {ProcessMethod::Truncate, 55, 20, true, true, 61},
        {ProcessMethod::Truncate, 60, 5, true, true, 61},  {ProcessMethod::Truncate, 61, 1, false, false, 61},
        {ProcessMethod::NoCheck, 61, 100, true, true, 161}};
    for (const Case& test : cases) {
        CAPTURE(int(test.method));
        CAPTURE(test.count);
        ItemsTown town;
        town.items->AddItem(town.wood, test.held, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        int told = 0;
        town.items->ItemsUpdatedEvent.Add(town.items, [&](int, int change, StatisticTag) { told += change; });
        CHECK(town.items->CanAddItem(town.stone, test.count, test.method) == test.hasRoom);
        CHECK(town.items->AddItem(town.stone, test.count, nullptr, StatisticTag::NONE, test.method) ==
              test.isAdded);
        CHECK(town.items->GetStorage(town.wood)->CurrentAmount() == test.total);
        // Events carry what was asked for, also when less fitted.
        CHECK(told == (test.isAdded ? test.count : 0));
        // Weightless items always fit and take no room.
        CHECK(town.items->AddItem(town.coins, 5000, nullptr, StatisticTag::NONE));
        CHECK(town.items->GetStorage(town.wood)->CurrentAmount() == test.total);
    }
}

TEST_CASE("a list is added whole or not at all") {
    ItemsTown town;
    town.Add(town.wood, 55);
    ItemList two = {Item::Make(town.wood, 3), Item::Make(town.stone, 3)};
    CHECK(!town.items->AddItems(two, nullptr, StatisticTag::NONE));
    CHECK(town.items->ItemCount(town.stone) == 0);
    CHECK(town.items->CanAddItems(two, ProcessMethod::Truncate));
    CHECK(!town.items->RemoveItems({Item::Make(town.wood, 3), Item::Make(town.stone, 1)}, nullptr,
                                   StatisticTag::NONE));
    CHECK(town.items->ItemCount(town.wood) == 55);

    ItemList missing = town.items->NotEnought(
        {Item::Make(town.wood, 30), Item::Make(town.wood, 29), Item::Make(town.stone, 2)});
    REQUIRE(missing.size() == 2);
    CHECK(missing[0]->id() == town.stone);
    CHECK(missing[1]->Count == 4);
}

TEST_CASE_FIXTURE(ItemsTown, "a list that fits comes whole, whatever follows from its first item") {
    Subscription present =
        PlayerItems::OnGlobalItemsUpdate.Subscribe([this](int id, int, SceneObject*, StatisticTag) {
            if (id == wood) items->AddItem(bread, 1000, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        });
    Subscription broken = PlayerItems::OnGlobalItemsUpdate.Subscribe(
        [](int, int, SceneObject*, StatisticTag) { throw std::runtime_error("on purpose"); });
    ExpectError("on purpose");
    CHECK(items->AddItems({Item::Make(wood, 1), Item::Make(bread, 1), Item::Make(stone, 1)}, nullptr,
                          StatisticTag::NONE));
    CHECK(items->ItemCount(bread) == 1001);
    CHECK(items->ItemCount(stone) == 1);
}

TEST_CASE("impossible ids and counts harm nothing") {
    ItemsTown town;
    town.ExpectError("out of bounds");
    town.ExpectError("was not found");
    // 5 lies among the ids, but no item has it.
    for (int id : {-1, 5, 1000}) {
        CHECK(town.items->AddItem(id, 5, nullptr, StatisticTag::NONE));
        CHECK(town.items->ItemCount(id) == 0);
        CHECK(!town.items->RemoveItem(id, 1, nullptr, StatisticTag::NONE));
    }
    town.Add(town.coins, 2'000'000'000);
    town.Add(town.coins, 2'000'000'000);
    CHECK(town.items->ItemCount(town.coins) == 2147483647);
}

TEST_CASE("a change is told at once, its display waits for the batch to be replayed") {
    ItemsTown town;
    std::string story;
    auto tell = [&](const char* who, int id, int change) {
        story += who + std::to_string(id) + ":" + std::to_string(change) + " ";
    };
    Subscription global = PlayerItems::OnGlobalItemsUpdate.Subscribe(
        [&](int id, int change, SceneObject*, StatisticTag) { tell("all", id, change); });
    Subscription echo = PlayerItems::ItemsUpdatedEventGlobal.Subscribe(
        [&](Player*, int id, int change, StatisticTag) { tell("echo", id, change); });
    Subscription own = town.items->ItemsUpdatedEvent.Subscribe(
        [&](int id, int change, StatisticTag) { tell("own", id, change); });
    Subscription shown = town.items->ItemUpdatedEventEnd.Subscribe(
        [&](int id, int change, SceneObject*, DisplayType, bool isFirst) {
            tell(isFirst ? "new" : "show", id, change);
        });

    town.Add(town.wood, 2);
    CHECK(story == "all20:2 echo20:2 own20:2 new20:2 ");
    story.clear();
    PlayerItems::EffectDelayBegin();
    town.Add(town.wood, 1);
    PlayerItems::EffectDelayBegin();
    town.Add(town.stone, 1);
    PlayerItems::EffectStack inner = PlayerItems::EffectDelayEnd();
    town.items->RemoveItem(town.wood, 3, nullptr, StatisticTag::NONE);
    PlayerItems::EffectStack outer = PlayerItems::EffectDelayEnd();
    CHECK(story == "all20:1 echo20:1 own20:1 all21:1 echo21:1 own21:1 all20:-3 echo20:-3 own20:-3 ");
    story.clear();
    town.items->EffectDelayExecute(outer);
    town.items->EffectDelayExecute(inner);
    CHECK(story == "show20:1 show20:-3 new21:1 ");
    CHECK_THROWS(PlayerItems::EffectDelayEnd());
}

TEST_CASE("sections of every form are read, and nothing in them is lost") {
    struct Case {
        std::string section;
        int level, wood, stone, coins;
        bool isStoneNew;
    };
    // A new profile has 100 coins.
    const Case cases[] = {
        {"", 0, 0, 0, 100, true},
        {R"({"st":[{"i":[{"n":20,"c":7}],"lv":2,"n":"store_misc"}],"s":[20,21]})", 2, 7, 0, 0, false},
        // The older form gets the first items again.
        {R"({"lv":3,"i":[{"n":20,"c":7}]})", 3, 7, 0, 100, true},
        // With both, the levels are the new form's and the items the old one's.
        {R"({"st":[{"i":[{"n":20,"c":7}],"lv":2,"n":"store_misc"}],"i":[{"n":21,"c":1}]})", 2, 0, 1, 0,
         false},
        // A storage that is gone, one that holds what belongs elsewhere now, and an item that is gone.
        {R"({"st":[{"i":[{"n":21,"c":9}],"lv":8,"n":"attic"},{"i":[{"n":20,"c":1},{"n":77,"c":1}],"n":"store_goods"}]})",
         0, 1, 9, 0, false},
        {R"({"st":[null,7],"s":"x","lv":-5})", 0, 0, 0, 0, true},
    };
    for (const Case& test : cases) {
        CAPTURE(test.section);
        ItemsTown town;
        town.AllowError("not found");
        town.Add(town.wood, 50);
        town.items->BeforeDeserialize();
        town.items->Deserialize(test.section.empty() ? JsonObject(nullptr)
                                                     : JsonObject::FromJson(test.section));
        CHECK(town.items->GetStorage("store_misc")->StorageLevel == test.level);
        CHECK(town.items->ItemCount(town.wood) == test.wood);
        CHECK(town.items->ItemCount(town.stone) == test.stone);
        CHECK(town.items->ItemCount(town.coins) == test.coins);
        CHECK(town.items->GetStorage(town.wood)->CurrentAmount() == test.wood + test.stone);
        bool isNew = false;
        town.items->ItemUpdatedEventEnd.Add(
            town.items, [&](int, int, SceneObject*, DisplayType, bool isFirst) { isNew = isFirst; });
        town.Add(town.stone, 1);
        CHECK(isNew == test.isStoneNew);
    }
}

TEST_CASE("what is written is read again") {
    ItemsTown town;
    town.Add(town.wood, 3);
    town.Add(town.bread, 2);
    town.items->RemoveItem(town.bread, 2, nullptr, StatisticTag::NONE);
    town.items->GetStorage("store_goods")->StorageLevel = 4;
    std::string written = town.items->Serialize().ToJson();
    CHECK(
        written ==
        R"({"st":[{"i":[{"n":1,"c":100},{"n":20,"c":3}],"lv":0,"n":"store_misc"},{"i":[],"lv":4,"n":"store_goods"}],"s":[20,11,3,2,1]})");
    town.items->BeforeDeserialize();
    town.items->Deserialize(JsonObject::FromJson(written));
    CHECK(town.items->Serialize().ToJson() == written);
}

TEST_CASE("lists of stacks are joined by kind") {
    ItemsTown town;
    ItemList added = {Item::Make(town.wood, 2), Item::Make(town.wood, 3)};
    CHECK(PlayerItems::AddItemsToListWithoutDuplicates(added) == added);
    ItemList price = {Item::Make(town.wood, 1)};
    CHECK(PlayerItems::AddItemsToListWithoutDuplicates(added, &price) == price);
    CHECK(price[0]->Count == 6);
}

TEST_CASE("a storage's next level costs what its table says") {
    ItemsTown town;
    Storage& storage = *town.items->GetStorage("store_misc");
    auto entry = [](int level, bool isInherited, int item, int count) {
        return Storage::UpgradeItemsLevel{level, isInherited, {Item::Make(item, count)}};
    };
    auto price = [&](int level) {
        storage.StorageLevel = level;
        std::string text;
        for (const SharedItem& item : storage.UpgradePrice())
            text += item->name() + std::to_string(item->Count) + " ";
        return text;
    };
    storage.StorageUpgradeItems = {entry(0, true, town.coins, 100), entry(5, false, town.wood, 10)};
    CHECK(price(0) == "coin100 ");
    CHECK(price(3) == "coin400 ");
    CHECK(price(5) == "plank10 coin500 ");
    CHECK(price(7) == "plank30 coin500 ");

    CHECK(!storage.TryUpgrade());
    storage.StorageLevel = 0;
    int told = 0;
    Subscription upgraded = Storage::OnStorageUpdate.Subscribe([&](Storage*, MapObject*) { ++told; });
    CHECK(storage.TryUpgrade());
    CHECK(town.items->ItemCount(town.coins) == 0);
    CHECK(storage.Size() == 80);
    CHECK(told == 1);

    // Below the first entry it is free, without a table it isn't for sale.
    storage.StorageUpgradeItems = {entry(5, true, town.coins, 1)};
    CHECK(storage.TryUpgrade());
    storage.StorageUpgradeItems.clear();
    CHECK(!storage.TryUpgrade());
    CHECK(storage.StorageLevel == 2);
}

TEST_CASE("the offer to enlarge a storage gives a video for a missing good, never for coins") {
    ItemsTown town;
    Storage* storage = town.items->GetStorage("store_misc");
    storage->StorageUpgradeItems = {{0, true, {Item::Make(town.coins, 200), Item::Make(town.stone, 5)}}};
    town.Add(town.stone, 3);
    StorageExtension offer(town.items, storage);
    CHECK(offer.Current == 3);
    CHECK(offer.Max == 60);
    CHECK(offer.NextSize == 80);
    REQUIRE(offer.VideoReward);
    CHECK(offer.VideoReward->id() == town.stone);
    CHECK(offer.VideoReward->Count == 1);
    town.Add(town.stone, 2);
    CHECK(!StorageExtension(town.items, storage).VideoReward);
    town.Add(town.coins, 100);
    offer.Upgrade();
    CHECK(storage->StorageLevel == 1);
}

TEST_CASE("storages grow to a capacity") {
    ItemsTown town;
    Storage* storage = town.items->GetStorage("store_misc");
    town.items->RecalcStorage(100);
    CHECK(storage->StorageLevel == 1);
    town.items->AddItem(town.wood, 90, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    town.items->RecalcStorage(100);
    CHECK(storage->Size() == 100);
    storage->bonusSize = 0;
    town.items->RecalcStorage(1'000'000);
    CHECK(storage->StorageLevel == 2);
}
