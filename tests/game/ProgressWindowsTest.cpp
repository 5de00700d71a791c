#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Localization/Language.h"
#include "tests/TestProgram.h"
#include "tests/game/TestTown.h"

TEST_CASE_FIXTURE(TestTown,
                  "A new level is celebrated, and its reward is paid once, when the window closes") {
    Frames(60);
    int gems = Items().Gems()->Count;
    Items().AddItem(Stack("experience", 20), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    Frames(400);
    REQUIRE(GUIManager::GetOpened<UILevelUpInterface>());
    Picture("level_up");
    CHECK(Player::Current()->level() == 2);
    CHECK(Items().Gems()->Count == gems);
    CHECK(Tap("LevelUp/Take"));
    CHECK(Items().Gems()->Count == gems + 1);
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UILevelUpInterface>());
    CHECK(Items().Gems()->Count == gems + 1);
}

TEST_CASE_FIXTURE(TestTown, "Two levels at once are celebrated together") {
    Frames(60);
    int coins = Items().Coins()->Count;
    Items().AddItem(Stack("experience", 100), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    Frames(400);
    // The shop marks what either of them brought.
    for (const char* building : {"hen", "sawmill"}) {
        CHECK(Player::Current()->IsNewBuilding(EntityDatabase::instance()->Item(building)->id));
    }
    auto* window = GUIManager::GetOpened<UILevelUpInterface>();
    REQUIRE(window);
    Picture("level_up_twice");
    CHECK(Player::Current()->level() == 3);
    std::string shown;
    for (ItemPrefab* cell : window->rewardItems->GetObject()->GetComponentsInChildren<ItemPrefab>())
        shown += cell->countText->text + " ";
    CHECK(shown == "x130 x2 x3 ");
    CHECK(Tap("LevelUp/Take"));
    Frames(400);
    CHECK_FALSE(GUIManager::GetOpened<UILevelUpInterface>());
    CHECK(Items().Coins()->Count == coins + 130);
    CHECK(UIMainInterface::LvlUpWindowCompleted());
}

TEST_CASE_FIXTURE(TestTown, "Whoever reaches many levels at once can still take what they bring") {
    Items().AddItem(Stack("experience", 30'000), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    Frames(400);
    CHECK(Player::Current()->level() == 12);
    Picture("level_up_all");
    Rect button = RectangleNode::Of(Scenes::Find("Interface/LevelUp/Take"))->ScreenRect();
    CHECK(button.y >= 0);
    CHECK(button.Max().y <= 720);
    CHECK(Tap("LevelUp/Take"));
    CHECK(UIMainInterface::LvlUpWindowCompleted());
}

TEST_CASE_FIXTURE(TestTown, "Each how-to animation plays, and can be closed when it has shown enough") {
    Frames(60);
    auto* window = GUIManager::GetWindow<UITraningAnimation>();
    for (const EnumMember& member : enumMembers<TraningAnimationEnum>) {
        CAPTURE(member.name);
        window->PlayAnim(TraningAnimationEnum(member.value), false);
        Frames(64, 0.05f);
        Picture("how_to_" + std::string(member.name));
        Tap("HowTo/Ok");
        CHECK(window->IsOpened());
        Frames(14, 0.05f);
        CHECK(Tap("HowTo/Ok"));
        CHECK_FALSE(window->IsOpened());
        Frames(30);
    }
}

TEST_CASE_FIXTURE(TestTown, "A link in the settings leads nowhere where nothing opens links") {
    std::string path = std::getenv("PATH");
    setenv("PATH", folder.c_str(), 1);
    UISettingsInterface::Show();
    Frames(60);
    for (const char* link : {"Forum", "Privacy"}) CHECK(Tap("Settings/Links/" + std::string(link)));
    CHECK(GUIManager::GetOpened<UISettingsInterface>());
    setenv("PATH", path.c_str(), 1);
}

TEST_CASE_FIXTURE(TestTown, "The settings change the language at once, and show how data are kept") {
    TestProgram browser(folder, "xdg-open");
    UISettingsInterface::Show();
    Frames(60);
    Picture("settings_en");
    CHECK(Tap("Settings/Languages/Russian"));
    CHECK(Language::CurrentLanguage() == LanguageCode::RU);
    Frames(30);
    Picture("settings_ru");
    CHECK(Tap("Settings/Languages/English"));
    CHECK(Language::CurrentLanguage() == LanguageCode::EN);
    CHECK(Tap("Settings/Links/Privacy"));
    CHECK(browser.Words().ends_with("/privacy.html|"));
}
