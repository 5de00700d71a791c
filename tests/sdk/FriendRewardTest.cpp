/*
 * Visits friends one after another and counts the coins that their presents add to the home
 * player. Each friend gives once a day, and a daily limit cuts the sum. Collected friends and the
 * sum are part of the saved state, so the test moves the clock and saves during a visit to see
 * that neither is lost or kept too long.
 */
#include <doctest/doctest.h>

#include "game/Tovrana/FriendReward.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

TEST_CASE("Friends give a present a day each, and only so many coins together") {
    TestProfile profile;
    TestGame game;
    Time::SetUnix(1714557600);  // 2024-05-01 10:00
    Player* home = game.LoadPlayer();
    auto reward = [home] { return home->GetComponent<FriendReward>(); };
    reward()->Packs = {{{Item::Make(Item::CoinID(), 70)}}};
    auto coins = [home] { return home->Items->Coins()->Count; };
    CHECK_FALSE(reward()->Serialize());

    // At level 4 the limit is 150.
    int given[] = {70, 70, 10, 0};
    // The limit leaves 150 - 140 = 10 for the third friend and nothing for the fourth, who still
    // counts as collected.
    for (int i = 0; i < 4; ++i) {
        std::string id = std::to_string(i);
        // Stores a town under the friend's id, so that LoadFriend has one to open.
        ServerDataTransfer::SaveDataOnPref(id, {{"en", "{}"}, {"lvl", "4"}}, id);
        Players::LoadFriend(id);
        game.Frames(6);
        int before = coins();
        reward()->Collect();
        // A second call on the same visit must add nothing.
        reward()->Collect();
        CHECK(coins() == before + given[i]);
        CHECK_FALSE(reward()->CanCollectReward(id));
    }
    Players::ReturnHome();
    game.Frames(6);
    CHECK_FALSE(reward()->CanCollectReward("3"));
    CHECK(reward()->Serialize().ToJson().starts_with(
        R"({"l":[{"id":"0"},{"id":"1"},{"id":"2"},{"id":"3"}],"c":150,)"));

    // A new day begins during a visit.
    Players::LoadFriend("3");
    game.Frames(6);
    Time::SetUnix(1714557600 + 86400);
    // Runs a frame after the clock moved, so that the game can notice the new day.
    game.Frames(1);
    int before = coins();
    reward()->Collect();
    // Saving between the two calls must not make the present available again.
    home->Save();
    reward()->Collect();
    CHECK(coins() == before + 70);
    Players::ReturnHome();
    game.Frames(6);
    CHECK_FALSE(reward()->CanCollectReward("3"));
    // Only friend 3 was collected on the new day; friend 0 belongs to the day before and is free
    // again.
    CHECK(reward()->CanCollectReward("0"));

    Time::SetUnix(1714557600 + 2 * 86400);
    game.Frames(1);
    home->Save();
    CHECK(reward()->CanCollectReward("3"));
}
