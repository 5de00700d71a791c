#include <doctest/doctest.h>

#include <set>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/view/Texture.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"
#include "sdk/Examples/BannerRouter/QuitWindow.h"
#include "sdk/Scripts/BannerRouter/BannerButton.h"
#include "sdk/Scripts/BannerRouter/BannerRouter.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Plugins/InstalledGames.h"
#include "tests/StandInServer.h"
#include "tests/TestProgram.h"
#include "tests/game/TestTown.h"

namespace {

struct ScriptedGames : InstalledGames {
    ScriptedGames() { Use(this); }
    ~ScriptedGames() override { Use(nullptr); }
    bool IsInstalled(const std::string& package) const override { return installed.contains(package); }
    bool Launch(const std::string&) override { return true; }

    std::set<std::string> installed;
};

// The server is there before the town.
struct Connected : StandInServer {
    Connected() {
        char name[] = "/tmp/server-XXXXXX";
        folder = mkdtemp(name);
        Connect(folder);
    }
    ~Connected() { std::filesystem::remove_all(folder); }
    std::string folder;
};

struct Banners : Connected, ScriptedGames, TestTown {
    using TestTown::folder;

    // Game time passes quickly, for reports wait a while.
    template <class Condition>
    bool Until(Condition condition) {
        return TestTown::Until(condition, 0.05f);
    }
    bool Receive() {
        return Until([] { return BannerRouter::banners().size() == 3 && BannerRouter::icons().size() == 3; });
    }
    void Offer(const std::string& table) {
        Change([&](Content& content) { content.table = table; });
    }
    QuitWindow* Shown() { return GUIManager::GetOpened<QuitWindow>(); }
    std::vector<std::string> Events() { return Read(&Content::events); }
    int Gems() { return Items().Gems()->Count; }

    TestProgram browser{folder, "xdg-open"};
};

}  // namespace

TEST_CASE_FIXTURE(TestTown, "The back key closes what is open, and leaves where there is nothing to close") {
    int saves = 0;
    Player::OnSaved.Add(Player::Current().Get(), [&](Player*) { ++saves; });
    UINewStorage::Show(nullptr);
    PressKey("Escape");
    CHECK(WindowBase::Opened().empty());
    ShopWindow::Show(EntityCategory::House);
    PressKey("Escape");
    CHECK(WindowBase::Opened().empty());
    CHECK(saves == 0);
    PressKey("Escape");
    CHECK(saves == 1);
    UITutorialInterface::Show("Hello", {}, UITutorialInterface::TutorialPosition::Top, false, nullptr, false);
    PressKey("Escape");
    CHECK_FALSE(UITutorialInterface::IsOpen());
    CHECK(saves == 1);
}

TEST_CASE_FIXTURE(Banners, "The back key asks once more, and shows a banner") {
    CHECK(Receive());
    PressKey("Escape");
    Frames(30);
    REQUIRE(Shown());
    Picture("quit");
    const std::string first = Shown()->myFile->check();
    CHECK(Shown()->bannerButton->img->texture->Size() == Vector2(1024, 600));
    std::weak_ptr<Texture> picture = Shown()->bannerButton->img->texture;
    CHECK(Tap("Quit/Buttons/Stay"));
    CHECK_FALSE(Shown());
    Frames(30);
    CHECK(picture.expired());

    Language::SwitchLanguage(LanguageCode::RU);
    PressKey("Escape");
    Frames(30);
    Picture("quit_ru");
    Language::SwitchLanguage(LanguageCode::EN);
    CHECK(Shown()->myFile->check() != first);
    CHECK(Tap("Quit/Banner/Picture"));
    const std::string second = Shown()->myFile->check();
    CHECK(Until([&] { return Events().back().ends_with("4|" + second + "^"); }));
    CHECK(browser.Words() == Shown()->myFile->link() + "|");
    // Who leaves a desktop's game ends it.
    Shown()->QuitButton->onClick();
    input.BeginFrame(0);
    REQUIRE(input.Events().size() == 1);
    CHECK(input.Events()[0].kind == InputKind::Quit);
    PressKey("Escape");
    CHECK_FALSE(Shown());
}

TEST_CASE_FIXTURE(Banners, "What happens within seconds is reported together") {
    BannerRouter::SetEvent(RouterEvent::SHOWB, "a");
    BannerRouter::SetEvent(RouterEvent::BUY, "1");
    BannerRouter::SetEvent(RouterEvent::SHOWB, "b");
    CHECK(Until([&] { return !Events().empty(); }));
    BannerRouter::SetEvent(RouterEvent::LOGIN);
    BannerRouter::SetEvent(RouterEvent::LEVEL, "5");
    CHECK(Until([&] { return Events().size() == 2; }));
    CHECK(Events() == std::vector<std::string>{"1|^3|b^7|1^", "2|^8|5^"});
}

TEST_CASE_FIXTURE(Banners, "Banners change with the server's table, and only with a table") {
    CHECK(Receive());
    const std::string table = Read(&Content::table);
    const std::string all = "Sky Harbour, Honey Hill, Deep Lake, ";
    auto names = [] {
        std::string names;
        for (LoadedFile* file : BannerRouter::banners()) names += file->GetValue(FileParam::DESCR) + ", ";
        return names;
    };
    // The second table is asked for when the first one has been read.
    auto answer = [&](const std::string& text) {
        Offer(text);
        for (int i = 0; i < 2; ++i) {
            const std::size_t reports = Events().size();
            BannerRouter::SetEvent(RouterEvent::SHOWB, "x");
            CHECK(Until([&] { return Events().size() > reports; }));
        }
    };
    answer("");
    answer("<html>\n<body>Not now</body>\n</html>");
    CHECK(names() == all);

    const std::vector<std::string> lines = Text::Split(table, '\n');
    ExpectError("error parcing a|b|");
    answer(lines[0] + "\r\n" + lines[2] + "\r\na\tb\n\n");
    CHECK(names() == "Honey Hill, ");
    answer(Text::Replace(table, "honey_hill_1", "honey_hill_2"));
    CHECK(Receive());

    // All of it is there after a restart.
    Restart(60);
    CHECK(BannerRouter::banners().size() == 3);
    CHECK(Until([&] { return Events().back() == "2|^"; }));
}

TEST_CASE("Of a long table the first hundred games count, and no name that nobody could read") {
    auto read = [](const std::string& games) {
        return BannerTable::Read("link\tart\tchecksum\tname\n" + games).value().size();
    };
    std::string letters;
    for (int i = 0; i < 100; ++i) letters += "й";
    CHECK(read("l\ta\tc\t" + letters + "\nl\ta\tc\t" + letters + "й\n") == 1);
    std::string games;
    for (int i = 0; i < 10'000; ++i) games += "l\ta\tc\t" + std::to_string(i) + "\n";
    CHECK(read(games) == 100);
}

TEST_CASE_FIXTURE(Banners, "Banners take turns by their weights") {
    Offer(Text::Replace(Text::Replace(Read(&Content::table), "Honey Hill\t10", "Honey Hill\t20"),
                        "Deep Lake\t10", "Deep Lake\t70"));
    CHECK(Receive());
    int draw = 0;
    Random::Script script([&](double, double) { return draw; });
    auto drawn = [&](int number, const std::string& exclude = "") {
        draw = number;
        return BannerRouter::GetRandomBanner(exclude)->check();
    };
    const std::string sky = "sky_harbour_1", honey = "honey_hill_1", lake = "deep_lake_1";
    CHECK(drawn(0) == sky);
    CHECK(drawn(9) == sky);
    CHECK(drawn(10) == honey);
    CHECK(drawn(30) == lake);
    CHECK(drawn(0, sky) == honey);
    CHECK(BannerRouter::FindBanner(lake)->check() == lake);
    // Who has a game is shown the others.
    installed = {"com.example.sky_harbour", "com.example.honey_hill"};
    BannerRouter::instance->CheckInstalledGames();
    Frames(60);
    CHECK(drawn(0) == sky);
    REQUIRE(GUIManager::GetOpened<UIDialog>());
    GUIManager::CloseAllWindows(true);
    CHECK(drawn(0) == lake);
    CHECK(drawn(0, lake) == lake);
}

TEST_CASE_FIXTURE(Banners, "Each game that is installed after its banner is paid for once") {
    installed = {"com.example.deep_lake"};
    CHECK(Receive());
    const int gems = Gems();
    // The banners stay, but lead there in another way.
    const std::string table = Read(&Content::table);
    auto leadBy = [&](const std::string& way) {
        Offer(Text::Replace(table, "store?id=", "store?by=" + way + "&id="));
        BannerRouter::SetEvent(RouterEvent::SHOWB, "x");
        CHECK(Until([&] { return BannerRouter::GetRandomBanner()->link().find(way + "&") < 99; }));
    };
    leadBy("town");
    installed.insert("com.example.honey_hill");
    for (int i = 0; i < 3; ++i) Frame::SendFocus(true);
    Frames(60);
    Picture("new_game");
    REQUIRE(GUIManager::GetOpened<UIDialog>());
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UIDialog>());
    CHECK(Gems() == gems + 5);
    Restart(60);
    leadBy("hill");
    Frame::SendFocus(true);
    Frames(60);
    CHECK_FALSE(GUIManager::GetOpened<UIDialog>());
    CHECK(Gems() == gems + 5);
}

TEST_CASE_FIXTURE(Banners, "The reward for a game waits until the town can be saved") {
    CHECK(Receive());
    const int gems = Gems();
    installed = {"com.example.honey_hill"};
    auto collect = [this] {
        Frame::SendFocus(true);
        Frames(60);
        const bool isOffered = Tap("Dialog/Buttons/dialog_button_default");
        Frames(60);
        return isOffered;
    };
    Player::Current()->Save();
    Player::CanSave.Add(Player::Current().Get(), [](bool& isAllowed) { isAllowed = false; });
    CHECK_FALSE(collect());
    Restart(60);
    CHECK(collect());
    Restart(60);
    CHECK(Gems() == gems + 5);
}

TEST_CASE_FIXTURE(Banners, "A reward that is left lying at a friend's is offered again at home") {
    CHECK(Receive());
    const int gems = Gems();
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"lvl", "3"}}, "42");
    Players::LoadFriend("42", "Ann");
    Frames(60);
    installed = {"com.example.honey_hill"};
    auto isOffered = [this] {
        Frame::SendFocus(true);
        Frames(60);
        return GUIManager::GetOpened<UIDialog>() != nullptr;
    };
    CHECK(isOffered());
    Players::ReturnHome();
    Frames(60);
    CHECK(isOffered());
    CHECK(Tap("Dialog/Buttons/dialog_button_default"));
    Restart(60);
    CHECK(Gems() == gems + 5);
}

TEST_CASE_FIXTURE(Banners, "After five minutes a banner comes by itself, without the way out") {
    CHECK(Receive());
    Player::Current()->SetLevel(4);
    Frames(30);
    GUIManager::CloseAllWindows(true);
    BannerRouter::DisableTimer();
    BannerRouter::ResetTimer();
    Frames(280, 1);
    CHECK_FALSE(Shown());
    Frames(30, 1);
    REQUIRE(Shown());
    Frames(30);
    Picture("banner");
    CHECK_FALSE(Tap("Quit/Buttons/Quit"));
    CHECK(Tap("Quit/Close"));
    Frames(600, 1);
    CHECK_FALSE(Shown());
}
