/*
 * Follows a trader through his whole business: stock made from task orders, selling to the player,
 * buying goods for coins that are ready after a trip, and paid searches. The fixture puts a small
 * task table in place, turns the house into an EntityTrader and notes his events as text. Reload
 * sends his record through JSON and into a newly built trader, so the tests can check that a save
 * neither loses nor repeats anything.
 */
#include "engine/base/Random.h"
#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/ItemPriced.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "tests/sdk/ItemsTown.h"

namespace {

// Who offers three loaves in a premade order, then wheat, as often as he likes.
struct TraderTown : ItemsTown {
    static constexpr int wheat = 10;
    EntityTrader* trader = nullptr;
    std::string events;

    TraderTown() {
        REQUIRE(Content::Read(R"(
TaskData stock
    id 0
    category Test
    PremadeQuests
        -
            ID 1
            tasks
                - Items_Get 11 3
    RequestList
        SourceList
            -
                Items wheat
)",
                              "stock"));
        TaskDatabase::CategorySettings settings;
        settings.Category = QuestType::Test;
        settings.TaskItemCount = Expression("2");
        TaskDatabase::instance()->Settings = {settings};
        // The settings were put in by hand after the table was read, so this step is called by
        // hand as well.
        TaskDatabase::instance()->AfterLoad();
        // Has to be set before Build, whose static_cast relies on the house being an EntityTrader.
        Row("house")->IndividualBehaviour = ClassInfo::Of<EntityTrader>();
        Build();
    }
    void Build() {
        trader = static_cast<EntityTrader*>(ItemsTown::Build(Row("house")));
        trader->RestockHours = {3};
        trader->MaxCountByCategory = {0, 0, 0, 10, 10};
        Frames(3);
        // Listeners are added after the first frames, so what happens during building isn't noted.
        trader->OnSend.Add(trader, [this] { events += "sent "; });
        trader->OnAvailable.Add(trader, [this] { events += "ready "; });
    }
    void Repair() { trader->SetIsRepaired(true); }
    // He goes, and comes back as the save has him.
    void Reload(JsonObject record) {
        // The record is taken from the old trader before this call, as he is gone afterwards. His
        // listeners go with him, and a test that needs them must add them to the new one.
        trader->Destroy(false, true);
        trader = static_cast<EntityTrader*>(ItemsTown::Build(Row("house")));
        trader->RestockHours = {3};
        trader->Deserialize(JsonObject::FromJson(record.ToJson()));
    }
    // One word for each offer, with "!" after those already bought, such as "3bread! 2wheat ".
    std::string Stock() {
        std::string text;
        for (const auto& offer : trader->Items())
            text += std::to_string(offer->Count) + offer->name() + (offer->IsBought ? "! " : " ");
        return text;
    }
};

}  // namespace

TEST_CASE_FIXTURE(TraderTown, "a repaired trader offers what his orders ask for") {
    CHECK(Stock().empty());
    Repair();
    CHECK(Stock() == "3bread 2wheat ");
    CHECK(player->Tasks->ActiveQuests.empty());
    const auto& bread = trader->Items()[0];
    bread->PriceKoef = 1.1f;
    // 3 loaves at 30 coins.
    CHECK(EntityTrader::GetBuyPrice(*bread)->Count == 99);
    CHECK(trader->Buy(bread));
    CHECK(items->ItemCount(TraderTown::bread) == 3);
    // The player began with 100 coins and paid 99, so the next offer is beyond his means.
    CHECK(items->ItemCount(coins) == 1);
    CHECK_FALSE(trader->Buy(trader->Items()[1]));

    // A higher level and a bought place add to the stock and leave the rest.
    player->SetLevel(4);
    CHECK(Stock() == "3bread! 2wheat 2wheat ");
    Add(gems, 1);
    trader->BuyStockSlot();
    CHECK(Stock() == "3bread! 2wheat 2wheat 2wheat ");
    CHECK(items->ItemCount(gems) == 0);
    CHECK(trader->GetBuySlotPrice()->Count == 3);

    SUBCASE("and reading him uses up no orders") {
        // The premade order is open again here, so a trader who made new stock while being read
        // would take it. It must still be there afterwards.
        player->Tasks->ResetCompletionFlag(QuestInfo::MakeComplexID(1, 0));
        Reload(trader->Serialize());
        CHECK(Stock() == "3bread! 2wheat 2wheat 2wheat ");
        CHECK(player->Tasks->GotPremade(TaskDatabase::instance()->Item(0)));
    }
    SUBCASE("until the hour of new goods") {
        player->Save();
        Time::SetUnix(Time::UnixExact() + 86'400);
        Wait(1);
        // A day has passed, yet writing the trader by himself renews nothing; the player's save
        // does. The loaves don't return, since their premade order has been used.
        trader->Serialize();
        CHECK(Stock() == "3bread! 2wheat 2wheat 2wheat ");
        player->Save();
        CHECK(Stock() == "2wheat 2wheat 2wheat 2wheat ");
    }
}

TEST_CASE_FIXTURE(TraderTown, "orders that ask for nothing make no stock") {
    TaskDatabase::instance()->Settings[0].TaskPositionsMax = Expression("0");
    TaskDatabase::instance()->AfterLoad();
    Repair();
    CHECK(trader->Items().size() == 1);
}

TEST_CASE_FIXTURE(TraderTown, "goods turn into coins while the trader is away") {
    Repair();
    events.clear();
    Add(wheat, 10);
    Add(bread, 1);
    // A coin apiece at least.
    CHECK(trader->GetSellPrice(*Item::Make(bread, 1))->Count == 27);
    // At nine tenths of the price, as with 27 for a loaf of 30, ten wheat would bring 9; the least
    // of one coin each makes it 10.
    const_cast<ItemData*>(ItemDatabase::instance()->Item(wheat))->BasicPrice = 1;
    CHECK(trader->GetSellPrice(*Item::Make(wheat, 10))->Count == 10);

    // Each stack alone is covered by the 10 wheat at hand, but together they ask for 12, so the
    // amounts have to be added up before the check.
    ItemList tooMuch{Item::Make(wheat, 6), Item::Make(wheat, 6)};
    CHECK_FALSE(trader->Sell({}));
    CHECK_FALSE(trader->Sell(tooMuch));
    CHECK(trader->Sell({Item::Make(wheat, 10)}));
    CHECK(items->ItemCount(wheat) == 0);
    int seconds = trader->NextAvailableDuration();
    CHECK(seconds == 270);
    CHECK_FALSE(trader->IsAvailable());
    // What is sold meanwhile begins no new trip.
    CHECK(trader->Sell({Item::Make(bread, 1)}));
    CHECK(trader->NextAvailableDuration() == seconds);

    SUBCASE("until the time is over") {
        Wait(seconds + 2);
    }
    SUBCASE("also in another run") {
        JsonObject record = trader->Serialize();
        Time::SetUnix(Time::UnixExact() + 200);
        Wait(1);
        Reload(record);
        trader->OnAvailable.Add(trader, [this] { events += "ready "; });
        CHECK_FALSE(trader->IsAvailable());
        // Of the 270 seconds, 200 passed by the jump of the clock and 1 by Wait.
        CHECK(trader->NextAvailable() - Clocks::time == 69);
        Wait(71);
    }
    SUBCASE("or gems call him back") {
        Add(gems, 100);
        trader->SellSpeedup();
        trader->SpeedUp();
    }
    CHECK(events == "sent ready ");
    CHECK(trader->IsAvailable());
    // This copy keeps the item alive after it has left the list, so that asking for it twice can
    // be tested.
    SharedItem first = trader->Reward[0];
    // Whoever hears of the coins may save.
    std::size_t owed = 0;
    items->ItemsUpdatedEvent.Add(trader, [&](int, int, StatisticTag) { owed = trader->Reward.size(); });
    CHECK(trader->GetReward(first));
    // Of two rewards one was left when the coins came in, so the reward is struck off before it is
    // paid. In the other order a save made by a listener would hold both the coins and the claim
    // to them.
    CHECK(owed == 1);
    CHECK_FALSE(trader->GetReward(first));
    CHECK(items->ItemCount(coins) == 110);
    CHECK(trader->Reward.size() == 1);
}

TEST_CASE_FIXTURE(TraderTown, "a trader who goes stops his trip") {
    Repair();
    Add(bread, 1);
    CHECK(trader->Sell({Item::Make(bread, 1)}));
    events.clear();
    trader->Destroy(false, true);
    CHECK(EntityTrader::Traders.empty());
    Wait(2000);
    CHECK(events.empty());
}

TEST_CASE_FIXTURE(TraderTown, "a hired trader searches once in a while") {
    Repair();
    Random::Script lowest([](double low, double) { return low; });
    trader->searchItemCount = {{1, 3}, {2, 4}};
    const ItemData* loaf = ItemDatabase::instance()->Item(bread);
    CHECK(trader->Search(loaf).empty());
    HirePrice contract;
    contract.Hours = 1;
    contract.Price.item = ItemDatabase::instance()->Item(coins);
    contract.Price.Count = 10;
    trader->Hire(contract);
    // Contracts add up: after 3700 seconds the first hour is over and he is still hired.
    trader->Hire(contract);
    Wait(3700);
    REQUIRE(trader->IsHired());
    auto lots = trader->Search(loaf);
    REQUIRE(lots.size() == 2);
    // The factor is 5 - 19 * 0.1.
    CHECK(lots[0]->Item->Count == 3);
    CHECK(lots[1]->Item->Count == 6);
    CHECK(lots[0]->Price->Count == 180);
    CHECK(trader->Search(loaf).empty());
    Add(coins, 200);
    trader->Buy(lots[0]);
    // Buying the same lot again does nothing. The coins show it: 100 + 200, less 10 for each of
    // two contracts and 180 for one lot, leaves 100.
    trader->Buy(lots[0]);
    CHECK(items->ItemCount(bread) == 3);
    CHECK(items->ItemCount(coins) == 100);
    // The first purchase also clears away the lot that wasn't bought.
    CHECK(trader->FoundItems.empty());
}

TEST_CASE_FIXTURE(TraderTown, "a trader of an older version needs no repair") {
    JsonObject record =
        JsonObject::FromJson(R"({"g":[{"n":11,"c":2,"b":true}],"r":[{"n":1,"c":7}],"t":99,"tl":5})");
    Reload(record);
    CHECK(trader->IsRepaired());
    CHECK(Stock() == "2bread! ");
    CHECK(trader->Reward[0]->Count == 7);
    // The gems are given when the old record is read. Once written anew, the record no longer
    // earns them.
    CHECK(items->ItemCount(gems) == 10);
    Reload(trader->Serialize());
    CHECK(items->ItemCount(gems) == 10);
    CHECK(trader->IsAvailable());
}
