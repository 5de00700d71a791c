/*
 * Checks how waiting time and goods are turned into gem prices, and how a payment then takes coins
 * or gems from the player. The fixture puts a small time table into the pricing component on top
 * of the town with 100 coins, and tests swap in rows of their own.
 */
#include "sdk/Scripts/Bank/GamePricing.h"

#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/sdk/ItemsTown.h"

namespace {

struct Prices : ItemsTown {
    GamePricing* pricing = Scenes::FindComponent<GamePricing>();

    Prices() { pricing->TimeToGems = {{60, 1}, {300, 3}, {3600, 10}}; }
    // The price is asked for the moment at which the wait ends, so the length is added to the
    // clock.
    static int For(int seconds) { return GamePricing::SpeedUpPrice(Clocks::time + seconds); }
};

}  // namespace

TEST_CASE_FIXTURE(Prices, "time is priced in steps, and by formulas") {
    // A row covers waits up to and including its seconds: 60 still costs 1, while 61 falls to the
    // 300 row and costs 3. Beyond the last row its price stays, so 4000 gives 10.
    for (auto [seconds, gems] : {std::pair{-5, 0}, {0, 0}, {1, 1}, {60, 1}, {61, 3}, {4000, 10}})
        CHECK(For(seconds) == gems);
    // The formula takes the place of the row's 99, and halves round to the even number: 150 / 60 =
    // 2.5 gives 2, 210 / 60 = 3.5 gives 4.
    pricing->TimeToGems = {{1000, 99, Expression("V / 60")}};
    CHECK(For(150) == 2);
    CHECK(For(210) == 4);
    pricing->TimeToGems = {{1000, 99, Expression("V / (L - L)")}};
    CHECK(For(150) == 0);
}

TEST_CASE_FIXTURE(Prices, "a price can be changed while something runs") {
    int changes = 0;
    GamePricing::PriceCalculationModified.Add(player, [&changes] { ++changes; });
    GamePricing::TimePriceCalculate.Add(player, [](int& price) { price = 0; });
    CHECK(For(61) == 0);
    CHECK(GamePricing::SpeedUpPrice(0, Clocks::time + 61) == 3);
    GamePricing::TimePriceCalculate.Remove(player);
    CHECK(For(61) == 3);
    CHECK(changes == 2);
}

TEST_CASE_FIXTURE(Prices, "several queues together are cheaper") {
    pricing->TimeToGems = {{10, 4}, {20, 5}, {30, 6}};
    // The list starts with a null entry, which must not upset the sum.
    GamePricing::Queues queues{nullptr};
    for (int seconds : {10, 20, 30}) {
        queues.push_back(Build(Row("bakery"))->GetData<ComponentJobQueueData>());
        queues.back()->AddJob(seconds);
    }
    // One by one the waits would cost 4 + 5 + 6 = 15.
    CHECK(GamePricing::SpeedUpPrice(queues) == 12);
    // The resize leaves the category with an empty formula, and the usual discount still applies.
    pricing->CategoryFormula.resize(std::size_t(EntityCategory::Factory) + 1);
    CHECK(GamePricing::SpeedUpPrice(queues) == 12);
    pricing->CategoryFormula[std::size_t(EntityCategory::Factory)] = Expression("NUM / 10");
    CHECK(GamePricing::SpeedUpPrice(queues) == 9);
    CHECK(GamePricing::SpeedUpPrice(GamePricing::Queues{}) == 0);
}

TEST_CASE_FIXTURE(Prices, "goods cost at least a gem each, also in amounts that no number holds") {
    const ItemData* item = ItemDatabase::instance()->Item("wheat");
    pricing->CoinToGems = {{50, 1}, {1000, 12}, {2000000000, 5000}};
    CHECK(Payment::GetHardPrice(Item::Make(item, 4)) == 4);
    CHECK(Payment::GetHardPrice(Item::Make(coins, 1000)) == 12);
    CHECK(Payment::GetHardPrice(Item::Make(coins, 2000000000)) == 5000);
    const_cast<ItemData*>(item)->BasicPrice = 2000000000;
    // The worth of 100 pieces is 200000000000 coins, more than 32 bits hold. It has to end at the
    // last row instead of wrapping round to a small price.
    CHECK(Payment::GetHardPrice(Item::Make(item, 100)) == 5000);

    std::string answer;
    auto pay = [&](const ItemList& price) {
        answer.clear();
        Payment::Pay(
            price, StatisticTag::BUILD, [&] { answer = "paid"; }, [&] { answer = "declined"; });
        return answer;
    };
    CHECK(pay({}) == "paid");
    CHECK(pay({Item::Make(coins, 60)}) == "paid");
    CHECK(items->Coins()->Count == 40);
    // Paying with coins leaves the flag alone; the gem payment below sets it, and it is gone again
    // 31 frames later.
    CHECK_FALSE(Payment::DidPaid());
    // Missing coins lead to the bank, whatever else is missing.
    CHECK(pay({Item::Make(coins, 60), Item::Make(wood, 5)}) == "declined");
    CHECK(pay({Item::Make(gems, 1)}) == "declined");
    Add(gems, 3);
    CHECK(pay({Item::Make(gems, 2)}) == "paid");
    CHECK(Payment::DidPaid());
    Frames(31);
    CHECK_FALSE(Payment::DidPaid());
}
