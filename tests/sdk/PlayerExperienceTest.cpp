#include "sdk/Scripts/User/PlayerExperience.h"

#include <doctest/doctest.h>

#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"
#include "tests/sdk/ItemsTown.h"

TEST_CASE("one addition of experience can lift several levels, also within a batch") {
    ItemsTown town;
    std::string changes;
    int shown = 0, levelUps = 0;
    Subscription all = PlayerItems::OnGlobalItemsUpdate.Subscribe(
        [&](int, int change, SceneObject*, StatisticTag) { changes += std::to_string(change) + " "; });
    Subscription display = town.items->ItemUpdatedEventEnd.Subscribe(
        [&](int, int, SceneObject*, DisplayType, bool) { ++shown; });
    Subscription levels = Player::OnLevelUp.Subscribe([&](Player*) { ++levelUps; });

    PlayerItems::EffectDelayBegin();
    town.Add(town.experience, 350);
    PlayerItems::EffectStack batch = PlayerItems::EffectDelayEnd();
    CHECK(changes == "350 -100 -200 ");
    CHECK(levelUps == 2);
    CHECK(town.player->level() == 3);
    CHECK(town.items->ItemCount(town.experience) == 50);
    CHECK(PlayerExperience::maxExp() == 300);
    CHECK(shown == 0);
    town.items->EffectDelayExecute(batch);
    CHECK(shown == 3);
}

TEST_CASE("each level's reward is paid once, however often the level-up window closes") {
    ItemsTown town;
    town.Add(town.experience, 350);
    CHECK(town.items->ItemCount(town.coins) == 100);
    PlayerExperience::TakeReward();
    PlayerExperience::TakeReward();
    CHECK(town.items->ItemCount(town.coins) == 100 + 10 + 20);
}

TEST_CASE("a reward that the game owed when it ended is paid after the next load") {
    ItemsTown town;
    town.Add(town.experience, 100);
    PlayerExperience::LevelUpEvent();
    JsonObject saved = town.items->Serialize();
    town.items->BeforeDeserialize();
    town.items->Deserialize(saved);
    CHECK(town.items->ItemCount(town.coins) == 100);
    Player::OnAfterLoaded(town.player, false);
    CHECK(town.items->ItemCount(town.coins) == 110);
    CHECK(!town.items->Serialize().ContainsKey("rw"));
}

TEST_CASE("missing experience and progress are those of the player's level") {
    ItemsTown town;
    struct Case {
        int experience, quarter;
    };
    for (Case test : {Case{0, 0}, {24, 0}, {25, 1}, {74, 2}, {99, 3}}) {
        town.Add(town.experience, test.experience - town.items->ItemCount(town.experience));
        CHECK(_PlayerExperience::LevelQuater(town.player) == test.quarter);
    }
    CHECK(_PlayerExperience::ExpNeedToLevel(town.player) == 1);
    CHECK(_PlayerExperience::ExpNeedToLevel(town.player, 3) == 201);
    CHECK(_PlayerExperience::ExpNeedToLevel(town.player, 1) == 0);
    ItemList reward = PlayerExperience::BasicReward(2);
    CHECK(reward[0]->Count == 10);
    CHECK(reward[1]->Count == 0);

    for (int level = 2; level <= 4; ++level) {
        _PlayerExperience::LevelUp(town.player);
        CHECK(town.player->level() == level);
    }
    CHECK(PlayerExperience::maxExp() == -1);
    // At the last level nothing is lost.
    town.Add(town.experience, 1000);
    _PlayerExperience::LevelUp(town.player);
    CHECK(town.items->ItemCount(town.experience) == 1000);
}
