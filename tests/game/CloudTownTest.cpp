#include <doctest/doctest.h>

#include "engine/device/Preferences.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "sdk/Scripts/User/zipLoader.h"
#include "tests/StandInServer.h"
#include "tests/game/TestTown.h"

namespace {

// Level 7 on this device, level 9 on the server, where it was saved an hour later.
struct CloudTown : TestTown {
    StandInServer server;

    CloudTown() {
        Player::Current()->SetLevel(7);
        Restart(60);
        SkipLessons();
        // The chest of the day comes first.
        Frames(180);
        GUIManager::CloseAllWindows(true);
        TextMap copy = Player::param();
        copy["lvl"] = "9";
        StandInServer::Town town{zipLoader().getZip("me", copy), std::time(nullptr) + 3600, "9"};
        server.Change([&](StandInServer::Content& content) { content.towns["me"] = town; });
        server.Connect(folder);
    }

    void LogIn() {
        SocialManager::player = std::make_shared<SocialManager::SocialData>();
        SocialManager::player->id = "me";
        SocialManager::OnFBLogin();
        WaitFor([] { return GUIManager::IsWindowOpened<UIDialog>(); });
    }
    template <class Condition>
    void WaitFor(Condition isMet) {
        REQUIRE(Until(isMet));
        Frames(30);
    }
    void Choose(const char* button) { REQUIRE(Tap(std::string("Dialog/Buttons/dialog_button_") + button)); }
    void Preview() {
        LogIn();
        Picture("cloud_offer");
        Choose("blue");
        WaitFor([] { return !Player::Current()->IsOwnProfile() && Player::Current()->Loaded(); });
        REQUIRE(Player::Current()->level() == 9);
    }
    void WaitForQuestion(int seconds) {
        Frames(seconds * 60 - 60);
        CHECK_FALSE(GUIManager::IsWindowOpened<UIDialog>());
        Frames(120);
        REQUIRE(GUIManager::IsWindowOpened<UIDialog>());
    }
    // As the next start would find it.
    static std::string StoredLevel() {
        zipLoader codec;
        return codec.loadFromPref(ProfileSlots::Sole(), ProfileSlots::Key(0)).at("lvl");
    }
};

}  // namespace

TEST_CASE_FIXTURE(CloudTown, "a newer town on the server is looked at, asked about again, and taken") {
    Preview();
    WaitForQuestion(5);
    Picture("cloud_question");
    Player::Current()->Save();
    CHECK(StoredLevel() == "7");
    Choose("default");
    WaitForQuestion(15);
    Choose("blue");
    CHECK(StoredLevel() == "9");
    Restart(60);
    CHECK(Player::Current()->level() == 9);
}

TEST_CASE_FIXTURE(CloudTown, "who goes back loses nothing that was played before the look") {
    LogIn();
    Items().AddItem(Item::GemId(), 5, nullptr, StatisticTag::NONE);
    int gems = Items().Gems()->Count;
    Choose("blue");
    WaitFor([] { return Player::Current()->level() == 9; });
    WaitForQuestion(5);
    Choose("red");
    Frames(60);
    CHECK(Player::Current()->level() == 7);
    CHECK(Items().Gems()->Count == gems);
    CHECK(Player::Current()->sessionNumber == 2);
    Player::Current()->Save();
    CHECK(StoredLevel() == "7");
}

TEST_CASE_FIXTURE(CloudTown, "a visit to a friend ends the look, and no slot ever holds the other town") {
    Preview();
    WaitForQuestion(5);
    Choose("default");
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"lvl", "3"}}, "42");
    Players::LoadFriend("42", "Ann");
    Frames(20 * 60);
    REQUIRE(Player::Active()->level() == 3);
    CHECK_FALSE(GUIManager::IsWindowOpened<UIDialog>());
    Player::Current()->Save();
    CHECK(StoredLevel() == "7");
    Players::ReturnHome();
    Frames(60);
    CHECK(Player::Active()->level() == 7);
    Player::Current()->Save();
    CHECK(StoredLevel() == "7");
}

TEST_CASE_FIXTURE(CloudTown, "nobody leaves for a friend while the other town is being read") {
    LogIn();
    Choose("blue");
    REQUIRE(Until([] { return !Player::Current()->IsOwnProfile(); }));
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"lvl", "3"}}, "42");
    Players::LoadFriend("42", "Ann");
    Frames(60);
    Player::Current()->Save();
    CHECK(StoredLevel() == "7");
}

TEST_CASE_FIXTURE(CloudTown, "without a save nothing is looked at") {
    Subscription veto = Player::CanSave.Subscribe([](bool& isAllowed) { isAllowed = false; });
    LogIn();
    Choose("blue");
    WaitFor([] { return GUIManager::IsWindowOpened<UIDialog>(); });
    Picture("cloud_failed");
    CHECK(Player::Current()->IsOwnProfile());
    CHECK(Player::Current()->level() == 7);
}

TEST_CASE_FIXTURE(CloudTown, "a start uploads the town, but never over a newer one") {
    SocialManager::player = std::make_shared<SocialManager::SocialData>();
    SocialManager::player->id = "me";
    Player::Current()->Save();
    auto levelOnServer = [this] { return server.Read(&StandInServer::Content::towns)["me"].level; };
    Restart(60);
    // The second answer comes after whatever the first one began.
    for (int i = 0; i < 2; ++i) {
        bool isAnswered = false;
        Player::Current()->CheckUploadedProfile([&](const Player::CloudInfo*) { isAnswered = true; });
        REQUIRE(Until([&] { return isAnswered; }));
    }
    CHECK(levelOnServer() == "9");
    server.Change([](StandInServer::Content& content) { content.towns["me"].time -= 7200; });
    Restart(60);
    CHECK(Until([&] { return levelOnServer() == "7"; }));
    zipLoader copy;
    copy.LoadZip(server.Read(&StandInServer::Content::towns)["me"].archive, "me");
    CHECK_FALSE(copy.loaded.contains("imei"));
    Frames(30);
    // What was uploaded just now is no newer town.
    SocialManager::OnFBLogin();
    Frames(300);
    CHECK_FALSE(GUIManager::IsWindowOpened<UIDialog>());
}

TEST_CASE_FIXTURE(CloudTown, "a dropped profile isn't saved again") {
    StartRoutine(Player::Current(), ServerDataTransfer::Drop("me"));
    Frame::SendQuit();
    Preferences::Flush();
    Reopen();
    CHECK_FALSE(Player::HaveSaves());
}
