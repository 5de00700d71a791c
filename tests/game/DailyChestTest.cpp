#include <doctest/doctest.h>

#include "engine/motion/Animator.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UIDailyBonus.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDailyView.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "tests/game/TestTown.h"

namespace {

constexpr int day = 24 * 60 * 60;

struct ChestTown : TestTown {
    ChestTown() {
        CHECK_FALSE(Chest().ViewObject);
        Player::Current()->SetLevel(3);
        Frames(120);
        // Nothing is built there meanwhile.
        auto bench = Player::Current()->Entities->GetEntity("bench")->GetViewComponent<MapObject>();
        CHECK_FALSE(Map::CheckFreeSpace(bench, Chest().ViewObjectPosition()));
        // By itself it comes with the next start.
        CHECK_FALSE(Chest().ViewObject);
        Chest().TryCreate(Player::Current());
        Frames(30);
    }
    EntityDaily& Chest() { return *Player::Current()->Entities->GetEntity<EntityDaily>(); }
    int Coins() { return Items().Coins()->Count; }
};

}  // namespace

TEST_CASE_FIXTURE(ChestTown, "The chest pays once a day, also who quits or taps again") {
    int coins = Coins();
    Picture("chest_0_ready");
    TapAt(OnScreen(Chest().ViewObjectPosition()));
    Frames(30);
    Picture("chest_1_window");
    CHECK(Coins() == coins);
    // Wherever the player looks, he sees it open.
    GameCamera::instance()->ShowInstant({25, 0, 25});
    REQUIRE(Tap("Daily/Taking/Take"));
    Frames(60);
    CHECK(GameCamera::ScreenContainsPoint(Chest().ViewObjectWorldPosition()));
    Picture("chest_2_open");
    CHECK(Coins() == coins + 50);
    GUIManager::OpenWindow<UIDailyBonus>();
    Frames(30);
    Picture("chest_3_taken");
    REQUIRE(Tap("Daily/Close"));
    CHECK(Coins() == coins + 50);
    Restart(60);
    Frames(60);
    coins = Coins();
    Chest().DoCollect();
    CHECK(Coins() == coins);

    Restart(day);
    CHECK_FALSE(Chest().IsCollected());
    CHECK(Chest().BonusPosition == 1);
    int wheat = Items().ItemCount("wheat");
    // The town stays open over the next morning.
    Chest().DoCollect();
    CHECK(Items().ItemCount("wheat") == wheat + 10);
    Time::SetUnix(Time::UnixExact() + day);
    Frames(30);
    Player::Current()->Save();
    CHECK_FALSE(Chest().IsCollected());
    CHECK(Chest().BonusPosition == 2);
    // The new one stays when the last one, which was still opening, is gone.
    Frames(600);
    CHECK(Chest().GetViewComponentInChildren<EntityDailyView>()->Chest->GetObject()->IsActive());
    Chest().DoCollect();
    CHECK_FALSE(Bubbles::Get(Chest().BubbleNode(), "coin"));
}

TEST_CASE_FIXTURE(ChestTown, "The chest isn't offered while somebody speaks") {
    Player::Current()->SetLevel(6);
    UIMainInterface::MainInterface->ShowDaily();
    UITutorialInterface::Show(
        "Listen!", [] {}, UITutorialInterface::TutorialPosition::Bottom, false, nullptr, false);
    Frames(300);
    auto isOffered = [] { return GUIManager::IsWindowOpened<UIDailyBonus>(); };
    CHECK_FALSE(isOffered());
    CHECK(Tap("Tutorial/Panel/Next"));
    Frames(60);
    CHECK(isOffered());

    // A tap that began before it came doesn't open the bakery in its place.
    GUIManager::CloseAllWindows(true);
    Frames(60);
    Vector2 bakery = OnScreen(Player::Current()->Entities->GetEntity("bakery")->ViewObjectWorldPosition());
    Press(bakery);
    Frames(2);
    GUIManager::Instance()->OpenWindowQueued<UIDailyBonus>();
    Frames(5);
    Release(bakery);
    Frames(60);
    CHECK(isOffered());

    // Who was quicker isn't offered it any more.
    GUIManager::CloseAllWindows(true);
    UIMainInterface::MainInterface->ShowDaily();
    Chest().DoCollect();
    Frames(300);
    CHECK_FALSE(isOffered());
}

TEST_CASE_FIXTURE(ChestTown, "Which reward comes next") {
    struct Case {
        EntityDaily::LogicType logic;
        // c: it is collected, d: the next day comes, m: some days are missed, b: the clock is set back.
        std::string days;
        // After each day. The first list has 1 to 3 coins, the second one 11 to 13.
        std::string rewards;
    };
    constexpr auto everyDay = EntityDaily::LogicType::ResetIfNotDaily;
    constexpr auto forDays = EntityDaily::LogicType::ResetAfterNDays;
    for (const Case& c : {Case{everyDay, "cdcdcdcdcd", "2 11 12 13 13 "},
                          {everyDay, "cdm", "2 11 "},
                          {everyDay, "dcdd", "1 2 2 "},
                          {forDays, "cdcdcdcdcdcd", "2 3 11 12 13 11 "},
                          {forDays, "cdddd", "2 2 11 11 "},
                          {forDays, "cbdddd", "2 2 2 11 "}}) {
        CAPTURE(c.days);
        Restart(0);
        EntityDaily& chest = Chest();
        auto list = [](int first) {
            std::vector<ItemDynamic> rewards;
            for (int i = 0; i < 3; ++i) rewards.push_back({1, Expression(std::to_string(first + i))});
            return rewards;
        };
        chest.bonusListIntro = list(1);
        chest.bonusListDefault = list(11);
        chest.Logic = c.logic;
        chest.Deserialize({{"in", true}});
        std::string rewards;
        for (char step : c.days) {
            if (step == 'c') {
                chest.DoCollect();
                continue;
            }
            if (step == 'b') {
                Clocks::time -= 10 * day;
                continue;
            }
            Clocks::time += day;
            chest.SkipToNextDay(step == 'd');
            rewards += std::to_string(chest.Bonus()->Count) + " ";
        }
        CHECK(rewards == c.rewards);
    }
}

TEST_CASE_FIXTURE(ChestTown, "A damaged record and an empty list pay nothing wrong") {
    int coins = Coins();
    for (int position : {-5, 7000}) {
        Chest().Deserialize({{"in", true}, {"b", position}});
        CHECK(Chest().Bonus());
    }
    Chest().bonusListIntro.clear();
    Chest().bonusListDefault.clear();
    Chest().Deserialize({{"b", 3}, {"dt", -1}});
    Chest().DoCollect();
    Chest().SkipToNextDay(true);
    CHECK(Coins() == coins);
}

TEST_CASE_FIXTURE(ChestTown, "The chest comes with its level, and can be hidden") {
    Chest().SetIsForcedHidden(true);
    CHECK_FALSE(Chest().ViewObject);
    Restart(10);
    CHECK_FALSE(Chest().ViewObject);
    Chest().LevelRequired = 4;
    Chest().SetIsForcedHidden(false);
    CHECK_FALSE(Chest().ViewObject);
    Player::Current()->SetLevel(4);
    Chest().TryCreate(Player::Current());
    CHECK(Chest().ViewObject);

    // Who quits before the quest is over finds it gone until the story shows it.
    const QuestData* quest = QuestDatabase::instance()->Item("first_bread");
    Player::Current()->Quests->QuestsStory.EraseProgress();
    Chest().QuestRequired = quest->id;
    CHECK_FALSE(Chest().IsEnabled());
    Chest().Start();
    CHECK_FALSE(Chest().ViewObject);
    Player::Current()->Quests->QuestsStory.ForceCompleteQuest(quest);
    Chest().SetIsForcedHidden(false);
    CHECK(Chest().ViewObject);
}
