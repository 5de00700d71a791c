#include <doctest/doctest.h>

#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/Players.h"
#include "tests/game/TestTown.h"

// What the town's template holds must survive a load in a second player.
TEST_CASE("The sample town is the same after a visit to a friend") {
    TestTown town;
    Player* home = Player::Current();
    auto sections = [] { return Player::param()["en"] + Player::param()["it"]; };
    town.Items().AddItem(town.Items().Coins()->id(), 77, nullptr, StatisticTag::NONE);
    home->Save();
    std::string before = sections();
    std::size_t buildings = home->Entities->GetEntities().size();
    CHECK(buildings > 10);

    TextMap theirs = Player::param();
    theirs["lvl"] = "5";
    theirs["it"] = "{}";
    ServerDataTransfer::SaveDataOnPref("42", theirs, "42");
    Players::LoadFriend("42", "Ann");
    town.Frames(60);
    Player* guest = Player::Active();
    CHECK(guest != home);
    CHECK(guest->Loaded());
    CHECK(guest->level() == 5);
    CHECK(guest->Entities->GetEntities().size() == buildings);
    CHECK(guest->Components.size() == home->Components.size());

    Players::ReturnHome();
    town.Frames(60);
    CHECK(Player::Active() == home);
    CHECK(home->Loaded());
    home->Save();
    CHECK(sections() == before);
    CHECK(town.errors == "");
}

TEST_CASE("what is made at home during a visit is done once") {
    TestTown town;
    Player* home = Player::Current();
    int finished = 0;
    ComponentJobQueueData::OnGlobalProduceFinish.Add(home,
                                                     [&](ComponentJobQueueData*, SharedJob) { ++finished; });
    auto bakery = [home] { return home->Entities->GetEntity("bakery")->GetData<ComponentJobQueueData>(); };
    REQUIRE(bakery()->AddJob(ItemDatabase::instance()->Item("bread")));

    ServerDataTransfer::SaveDataOnPref("42", {{"lvl", "5"}}, "42");
    Players::LoadFriend("42", "Ann");
    town.Frames(60);
    town.Wait(1000);
    CHECK(finished == 0);
    Players::ReturnHome();
    town.Frames(60);
    CHECK(finished == 1);
    CHECK(bakery()->GetDrop().size() == 1);
    for (const Ref<EntityBase>& entity : home->Entities->GetEntities()) CHECK(entity->ViewObject);
    CHECK(town.errors == "");
}
