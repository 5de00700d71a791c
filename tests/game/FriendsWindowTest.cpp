#include <doctest/doctest.h>

#include "engine/base/Random.h"
#include "engine/device/DataFolder.h"
#include "engine/view/Picture.h"
#include "game/Scripts/GUI/Windows/Friends/UIFriendsInterface.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendly.h"
#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "game/Tovrana/FriendPresent.h"
#include "game/Tovrana/FriendReward.h"
#include "sdk/Scripts/BannerRouter/BannerRouter.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Social/SocialNetwork.h"
#include "sdk/Scripts/User/zipLoader.h"
#include "tests/StandInServer.h"
#include "tests/game/TestTown.h"

namespace {

struct ScriptedNetwork : SocialNetwork {
    std::string asked;

    ScriptedNetwork() { Use(this); }
    ~ScriptedNetwork() override { Use(nullptr); }
    void LogIn() override {
        asked += "login ";
        SocialManager::OnFBLogin();
    }
    void LogOut() override { asked += "logout "; }
    void AppRequest() override { asked += "invitation "; }
    void FacebookPostLevelUp(int level) override { asked += "level " + std::to_string(level) + " "; }
    void FacebookPostFriendReminder(const std::string& userId) override { asked += "reminder " + userId; }
    std::string PhotoAddress(const std::string&) override { return {}; }
};

struct FriendsTown : TestTown {
    FriendsTown() { Player::Current()->Save(); }

    void Meet(const std::string& friends) {
        Player::Current()->GetComponent<SocialManager>()->Deserialize(
            JsonObject::FromJson("{\"friends\":[" + friends + "]}"));
    }
    void Open() {
        UIFriendsInterface::Show();
        Frames(30);
    }
    std::string Shown(const std::string& widget) {
        SceneObject* object = Scenes::Find("Interface/" + widget);
        return object && object->IsActiveInScene() ? widget + " " : "";
    }
};

}  // namespace

TEST_CASE_FIXTURE(FriendsTown, "the friends' window offers what the social network can do") {
    Open();
    Picture("friends_nobody");
    CHECK(Shown("Friends/LogIn") + Shown("Friends/Invite") + Shown("Friends/Nobody") == "Friends/Nobody ");
    GUIManager::CloseAllWindows(true);

    ScriptedNetwork network;
    Open();
    Picture("friends_login");
    CHECK(Tap("Friends/LogIn"));
    CHECK(Shown("Friends/LogIn") + Shown("Friends/Invite") == "Friends/Invite ");
    CHECK(Tap("Friends/Invite"));
    CHECK(network.asked == "login invitation ");
}

TEST_CASE_FIXTURE(FriendsTown, "the steps towards friends are done one after the other, beside a banner") {
    auto open = [this](const char* picture) {
        GUIManager::CloseAllWindows(true);
        Frames(30);
        GUIManager::OpenWindow<UISuperFriendly>();
        Frames(30);
        Picture(picture);
        std::string buttons;
        for (const char* step : {"First", "Second", "Third"}) {
            std::string path = std::string("Friendly/Body/Steps/") + step;
            buttons += !Shown(path + "/Take").empty()   ? "open "
                       : !Shown(path + "/Done").empty() ? "done "
                                                        : "- ";
        }
        return buttons;
    };
    CHECK(open("friendly_alone") == "open open open ");
    CHECK(Shown("Friendly/Body/Banner") == "");
    CHECK(Tap("Friendly/Body/Steps/First/Take"));
    CHECK(UISuperFriendly::QuestStage() == 0);

    ScriptedNetwork network;
    StandInServer server;
    server.Connect(folder);
    REQUIRE(Until([] { return !BannerRouter::banners().empty(); }, 1));
    CHECK(open("friendly_first") == "open open open ");
    CHECK(Shown("Friendly/Body/Banner") != "");
    CHECK(Tap("Friendly/Body/Steps/First/Take"));
    CHECK(UISuperFriendly::QuestStage() == 0);
    network.LogIn();
    for (const char* step : {"Second", "First", "Second"})
        CHECK(Tap(std::string("Friendly/Body/Steps/") + step + "/Take"));
    Restart(60);
    Language::SwitchLanguage(LanguageCode::RU);
    CHECK(open("friendly_third") == "done done open ");
    CHECK(Tap("Friendly/Body/Steps/Third/Take"));
    CHECK_FALSE(GUIManager::IsWindowOpened<UISuperFriendly>());
    CHECK(UISuperFriendly::QuestStage() == 2);
    CHECK(network.asked == "login invitation ");
}

TEST_CASE_FIXTURE(FriendsTown, "who is logged in tells friends of new levels, and can log out") {
    ScriptedNetwork network;
    auto reach = [this](int level) {
        Player::Current()->SetLevel(level);
        GUIManager::OpenWindow<UILevelUpInterface>();
        Frames(40);
        Picture("friends_level_" + std::to_string(level));
    };
    // Too early for friends.
    reach(3);
    CHECK(Shown("LevelUp/LogIn") + Shown("LevelUp/Share") == "");
    CHECK(Tap("LevelUp/Take"));
    reach(5);
    CHECK(Tap("LevelUp/LogIn"));
    Picture("friends_share");
    CHECK(Tap("LevelUp/Take"));
    reach(6);
    CHECK(Tap("LevelUp/Share"));
    CHECK(Tap("LevelUp/Take"));
    GUIManager::OpenWindow<UISettingsInterface>();
    Frames(30);
    Picture("friends_logout");
    CHECK(Tap("Settings/Links/LogOut"));
    CHECK(network.asked == "login level 5 logout ");
    CHECK_FALSE(SocialManager::facebookLoggedIn);
}

TEST_CASE_FIXTURE(FriendsTown,
                  "a tap on a friend leads to the friend's town, where a present waits once a day") {
    Meet(R"({"id":"42","name":"Ann"},{"id":"43","name":"Northern Lights Farm"},)"
         R"({"id":"44","name":"ABCDEFGHIJKLMNOPQRST"},{"id":"45","name":"Katharina of Rye"},)"
         R"({"id":"46","name":"Tom"},{"id":"47","name":"Eve"})");
    TextMap theirs = Player::param();
    theirs["lvl"] = "4";
    ServerDataTransfer::SaveDataOnPref("42", theirs, "42");
    std::vector<std::uint8_t> photo = ::Picture(160, 160, {90, 159, 212, 255}).EncodePng();
    DataFolder::Write("FBTextures/42.png", {reinterpret_cast<const char*>(photo.data()), photo.size()});

    for (int visit = 0; visit < 2; ++visit) {
        Open();
        Picture("friends_" + std::to_string(visit));
        CHECK(Tap("Friends/List/Content/friend_icon"));
        Frames(120);
        REQUIRE(Player::Active()->UserId() == "42");
        CHECK_FALSE(GUIManager::IsWindowOpened<UIFriendsInterface>());
        CHECK_FALSE(Tap("Main/Bar/Left/Name/Rename"));
        auto present = Scenes::FindComponent<FriendPresent>();
        CHECK(bool(present) == (visit == 0));
        if (present) {
            Picture("friends_present");
            int coins = Items().Coins()->Count;
            Random::Script first([](double minimum, double) { return minimum; });
            TapAt(OnScreen(present->GetObject()->Position() + Vector3(0, 0.4f, 0)));
            Frames(120);
            CHECK(Items().Coins()->Count == coins + 30);
            CHECK_FALSE(Scenes::FindComponent<FriendPresent>());
        }
        Players::ReturnHome();
        Frames(60);
        REQUIRE(Player::Active() == Player::Current());
    }
}

TEST_CASE_FIXTURE(FriendsTown, "a town that isn't on this device is fetched first") {
    Meet(R"({"id":"42","name":"Ann"})");
    StandInServer server;
    server.Connect(folder);
    auto visit = [this] {
        Open();
        CHECK(Tap("Friends/List/Content/friend_icon"));
        Picture("friends_fetched");
    };
    visit();
    // The server doesn't know it.
    REQUIRE(Until([] { return GUIManager::IsWindowOpened<UIDialog>(); }));
    CHECK(Player::Active() == Player::Current());
    GUIManager::CloseAllWindows(true);
    Frames(30);

    StandInServer::Town town{zipLoader().getZip("42", {{"lvl", "6"}}), std::time(nullptr), "6"};
    server.Change([&](StandInServer::Content& content) { content.towns["42"] = town; });
    visit();
    CHECK(Until([] { return Player::Active()->level() == 6; }));
}
