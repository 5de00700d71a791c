#include <doctest/doctest.h>

#include "engine/interface/Button.h"
#include "game/Scripts/GUI/Windows/Achievements/UIAchievementInterface.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

class MuseumTown : public TestTown {
public:
    AchievementManager& Manager() { return *Player::Current()->Achievements; }
    Achievement& Find(AchievementType type) {
        for (Achievement& one : Manager().Achivements) {
            if (one.actionType == type) return one;
        }
        throw std::logic_error("no such achievement");
    }
    void Add(const char* item, int count) {
        Items().AddItem(Stack(item, count), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        Frames(30);
    }
};

}  // namespace

TEST_CASE("The museum stirs when a reward waits, and pays it once") {
    MuseumTown town;
    Achievement& harvest = town.Find(AchievementType::Collect);
    int ready = 0;
    town.Manager().OnAchievementReady.Add(&town.Manager(), [&] { ++ready; });
    town.Add("wheat", 32);
    CHECK(harvest.done());
    // Not before level 4.
    CHECK(ready == 0);
    GUIManager::OpenWindow<UIAchievementInterface>();
    CHECK_FALSE(GUIManager::GetWindow<UIAchievementInterface>()->IsOpened());

    town.Add("experience", 150 + 60 + 20);
    REQUIRE(Player::Current()->level() >= 4);
    CHECK(ready > 0);
    town.Frames(300);
    GUIManager::CloseAllWindows(true);
    town.Frames(60);
    GUIManager::OpenWindow<UIAchievementInterface>();
    town.Frames(60);
    town.Picture("achievements");
    // What waits comes first.
    auto* line = GUIManager::GetWindow<UIAchievementInterface>()->GetLine(&harvest, false);
    REQUIRE(line);
    int coins = town.Items().ItemCount(Item::CoinID());
    for (int i = 0; i < 2; ++i) line->takeRewardButton->onClick();
    CHECK(town.Items().ItemCount(Item::CoinID()) == coins + 50);
    CHECK(harvest.level == 1);
    CHECK(harvest.progress == 32);
    CHECK_FALSE(harvest.done());

    town.Restart(10);
    CHECK(town.Find(AchievementType::Collect).level == 1);
    CHECK(town.Find(AchievementType::Collect).progress == 32);
}

TEST_CASE("Land that is open already isn't counted again at each start") {
    MuseumTown town;
    town.Add("coin", 5000);
    AreaManager::GetArea(1)->Set(true, true);
    CHECK(town.Find(AchievementType::BuyArea).progress == 1);
    for (int start = 0; start < 2; ++start) town.Restart(10);
    CHECK(town.Find(AchievementType::BuyArea).progress == 1);
}

TEST_CASE("After the last level an achievement is over") {
    MuseumTown town;
    Achievement& land = town.Find(AchievementType::BuyArea);
    land.progress = 5;
    for (int level = 0; level < 5; ++level) land.GetReward();
    CHECK(land.RewardDone);
    CHECK(land.level == 2);
    CHECK(town.Items().ItemCount(Item::GemId()) == 25 + 2 + 5);
    // Damaged records don't lead beyond the levels.
    town.Manager().Deserialize(JsonObject::FromJson(R"({"0_p": 7, "0_l": 90, "1_l": -4})"));
    CHECK(town.Manager().Achivements[0].level == 2);
    CHECK(town.Manager().Achivements[1].level == 0);
}
