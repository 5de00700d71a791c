#include <doctest/doctest.h>

#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/game/TestTown.h"

TEST_CASE("A clock that is set back makes nothing take longer than it did at first") {
    TestTown town;
    town.Frames(120);
    Player::Current()->SetLevel(9);
    town.Give({Stack("coin", 20000), Stack("shovel", 1)});
    auto trader = [] { return Player::Current()->Entities->GetEntity<EntityTrader>(); };
    trader()->SetIsRepaired(true);
    town.Frames(60);
    auto oven = [] {
        return Player::Current()->Entities->GetEntity("bakery")->GetData<ComponentJobQueueData>();
    };
    auto land = [] { return AreaManager::GetArea(2); };
    const ItemData* bread = ItemDatabase::instance()->Item("bread");
    const int baking = oven()->AddJob(bread)->Length;
    const int bakingBoth = oven()->AddJob(bread)->Length;
    const int opening = land()->UnlockTime();
    REQUIRE(land()->DoUnlock());

    SUBCASE("while the game runs") {
        Time::SetUnix(Time::UnixExact() - 24 * 3600);
        town.Frames(90);
    }
    SUBCASE("while it is closed") {
        town.ExpectError("Clock is going backward");
        town.Restart(-24 * 3600);
        town.Frames(90);
    }
    REQUIRE(oven()->GetJobs().size() == 2);
    CHECK(oven()->GetJobs()[0]->Timer() <= baking);
    CHECK(oven()->GetJobs()[1]->Timer() <= bakingBoth);
    CHECK(land()->UnlockFinishTime() <= Clocks::time + opening);
    CHECK(trader()->NextAvailable() <= Clocks::time);
}
