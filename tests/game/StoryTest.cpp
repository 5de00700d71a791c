#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/User/Players.h"
#include "tests/game/TestTown.h"

namespace {

struct Newcomer : TestTown {
    Newcomer() : TestTown({1280, 720}, true) {}

    ZQQuestManager& Quests() { return *Player::Current()->Quests; }
    const QuestData* Quest(const char* name) { return QuestDatabase::instance()->Item(name); }
    void TapThere(const Vector3& place, float height) {
        GameCamera::instance()->ShowInstant(place);
        Frames(40);
        TapAt(OnScreen(place + Vector3(0, height, 0)));
        Frames(20);
    }
    // The first lesson ends with the second level.
    void FinishLesson() {
        SkipLessons(false);
        Items().AddItem(Stack("experience", 20), nullptr, StatisticTag::TUTORIAL);
        Frames(300);
    }
    void TapFind() {
        std::vector<SceneObject*> finds = ClickerManager::Instance()->GetGroupEntities({1, 2}, true);
        REQUIRE(!finds.empty());
        TapThere(finds.front()->Position(), 0.2f);
        Frames(200);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Newcomer, "A newcomer hears a story, does what it asks with taps, and is paid") {
    FinishLesson();
    CHECK_FALSE(UITutorialInterface::IsOpen());
    CHECK(Tap("LevelUp/Take"));
    Frames(60);
    CHECK(UITutorialInterface::IsOpen());
    Picture("story_hello");
    CHECK(Tap("Tutorial/Panel/Next"));
    Frames(30);
    CHECK_FALSE(UITutorialInterface::IsOpen());
    REQUIRE(Quests().IsPlaying(Quest("first_finds")));
    for (int find = 0; find < 2; ++find) TapFind();
    Player::Current()->Save();
    Restart(60);
    Frames(600);
    CHECK_FALSE(UITutorialInterface::IsOpen());
    int coins = Items().Coins()->Count;
    TapFind();
    Frames(60);
    CHECK(Tap("Quests/Buttons/quest_button"));
    CHECK(Tap("Quest/Take"));
    Frames(400);
    CHECK(Quests().IsComplete(Quest("first_finds")));
    CHECK(Items().Coins()->Count >= coins + 40);
    CHECK(Quests().IsPlaying(Quest("first_bread")));
    // Who wants to see something else first is shown how to sow when he asks for it.
    REQUIRE(UITutorialInterface::IsOpen());
    CHECK(Tap("Main/Bar/Right/Shop"));
    Frames(300);
    CHECK(GUIManager::GetOpened<ShopWindow>());
    CHECK_FALSE(Tap("HowTo/Ok"));
    WindowBase::Close<ShopWindow>();
    Frames(60);
    CHECK(Tap("Tutorial/Panel/Next"));
    Frames(300);
    Picture("story_how_to");
    CHECK(Tap("HowTo/Ok"));
    Frames(60);
    Picture("story_next");

    CHECK(Tap("Quests/Buttons/quest_button"));
    Picture("quest_window");
    CHECK(Tap("Quest/Take"));
    Frames(30);
    Items().AddItem(Stack("wheat", 3), nullptr, StatisticTag::NONE);
    Player::Current()->Entities->GetEntity("bakery")->GetData<ComponentJobQueueData>()->AddJob(
        ItemDatabase::instance()->Item("bread"));
    Frames(60);
    Picture("quest_done");
    CHECK(Tap("Quests/Buttons/quest_button"));
    Frames(30);
    Picture("quest_reward");
    coins = Items().Coins()->Count;
    // A second tap, while the window is closing, earns nothing.
    Vector2 take = MiddleOf(Scenes::Find("Interface/Quest/Take"));
    for (int tap = 0; tap < 2; ++tap) {
        Press(take);
        Frames(1);
        Release(take);
        Frames(1);
    }
    Frames(20);
    CHECK(Items().Coins()->Count == coins + 60);
    Frames(600);
    CHECK(Quests().IsComplete(Quest("first_bread")));
}
