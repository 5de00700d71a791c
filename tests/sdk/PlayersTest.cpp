#include <doctest/doctest.h>

#include <thread>

#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

std::string TownName() {
    return PlayerData::Get<std::string>("name", false, Player::Active());
}

// Until the answer of the server, or none, has come.
void WaitForTown(TestGame& game) {
    for (int i = 0; i < 3000 && !(Players::ActiveOrLoading() && Players::ActiveOrLoading()->Loaded()); ++i) {
        game.Frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    game.Frames(3);
}

}  // namespace

TEST_CASE("A visit to a friend and back leaves both towns as they were") {
    TestProfile profile;
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"cdt", "{\"name\":\"theirs\"}"}, {"lvl", "9"}},
                                       "42");
    TestGame game;
    Player* home = game.LoadPlayer();
    PlayerData::Set("name", "mine");
    auto* homeData = PlayerData::Get();

    for (int visit = 0; visit < 2; ++visit) {
        Players::LoadFriend("42", "Ann");
        Players::LoadFriend("42", "Bob");
        game.Frames(5);
        Player* guest = Player::Active();
        CHECK(guest != home);
        CHECK(guest->GetObject()->name == "Ann");
        CHECK(guest->level() == 9);
        CHECK(TownName() == "theirs");
        CHECK_FALSE(homeData->IsEnabled());
        // The town that isn't shown keeps its last section.
        PlayerData::Set("name", "lost", home);
        home->Save();

        Players::ReturnHome();
        Ref<Player> left = guest;
        game.Frames(6);
        CHECK(Player::Active() == home);
        CHECK(TownName() == "mine");
        CHECK(home->level() == 1);
        CHECK(homeData->IsEnabled());
        CHECK_FALSE(left);
    }
}

TEST_CASE("The own town was left alone for as long as the visit took") {
    TestProfile profile;
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}}, "42");
    TestGame game;
    constexpr double evening = 1714593600;  // 2024-05-01 20:00
    Time::SetUnix(evening);
    Player* home = game.LoadPlayer();
    Players::LoadFriend("42");
    game.Frames(5);
    Time::SetUnix(evening + 10 * 3600);
    home->Save();
    Players::ReturnHome();
    game.Frames(6);
    CHECK(home->LastSaveUpdated - home->LastSave == doctest::Approx(10 * 3600).epsilon(0.001));
    CHECK(home->IsDateChanged);
    CHECK(home->IsDaily);
}

TEST_CASE("A friend without a profile leads back home") {
    TestProfile profile;
    TestGame game;
    Player* home = game.LoadPlayer();
    PlayerData::Set("name", "mine");
    home->Save();
    Players::LoadFriend("43");
    WaitForTown(game);
    CHECK(Players::ActiveOrLoading() == home);
    CHECK(home->Loaded());
    CHECK(TownName() == "mine");
    CHECK(Scenes::FindComponents<Player>(true).size() == 1);
}

TEST_CASE("An own town that can't be read again is not tried for ever") {
    TestProfile profile;
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}}, "42");
    TestGame game;
    Player* home = game.LoadPlayer();
    home->Save();
    Players::LoadFriend("42");
    game.Frames(5);
    int loads = 0;
    Subscription counter = Player::OnBeforeLoad.Subscribe([&](Player*, bool) { ++loads; });
    // Saving is refused, so that the damage stays.
    Subscription veto = Player::CanSave.Subscribe([](bool& allowed) { allowed = false; });
    Preferences::SetText("data_0", "damaged");
    game.ExpectError("");
    Players::ReturnHome();
    game.Frames(30);
    CHECK(loads == 1);
    CHECK(home->LoadingPhase == Player::LoadPhase::Failed);
}

TEST_CASE("What an object keeps in the profile ends with the object") {
    TestProfile profile;
    TestGame game;
    Player* player = game.LoadPlayer();
    SceneObject* first = Scenes::Active()->AddObject("first");
    SceneObject* second = Scenes::Active()->AddObject("second");
    auto keep = [](SceneObject* owner) {
        auto count = [owner](Player*) { return int(owner->name.size()); };
        return PlayerData::SerializationSubscribe<int>("length", count, {}, owner);
    };
    CHECK(keep(first));
    CHECK_FALSE(keep(second));
    DestroyNow(second);
    player->Save();
    CHECK(PlayerData::Get<int>("length") == 5);
    DestroyNow(first);
    game.Frames(1);
    player->Save();
    CHECK(PlayerData::Get<int>("length", true) == 5);
    CHECK(keep(Scenes::Active()->AddObject("another")));
    player->Save();
    CHECK(PlayerData::Get<int>("length") == 7);
}

TEST_CASE("Any class may keep a value in the profile") {
    TestProfile profile;
    TestGame game;
    int wheel = 3;
    auto write = [&](Player*) { return wheel; };
    auto read = [&](Player*, int value) { wheel = value; };
    // One that fails keeps nobody else from it.
    game.ExpectError("on purpose");
    PlayerData::SerializationSubscribe<int>(
        "bad", [](Player*) -> int { throw std::runtime_error("on purpose"); }, {});
    CHECK(PlayerData::SerializationSubscribe<int>("rlt", write, read));
    CHECK_FALSE(PlayerData::SerializationSubscribe<int>("rlt", [](Player*) { return 8; }, {}));
    Player* player = game.LoadPlayer();
    CHECK(wheel == 0);
    wheel = 5;
    PlayerData::Set("old", "kept");
    CHECK(PlayerData::Get<int>("rlt") == 0);
    CHECK(PlayerData::Get<int>("rlt", true) == 5);
    player->Save();
    wheel = 1;
    player->Load();
    game.Frames(5);
    CHECK(wheel == 5);
    CHECK(PlayerData::Get<std::string>("old", true) == "kept");
    PlayerData::ClearData();
    JsonObject left = PlayerData::Get()->Serialize();
    CHECK(Extensions::Cast<int>(left.Item("rlt")) == 5);
    CHECK_FALSE(left.ContainsKey("old"));
}

TEST_CASE("Looking at a copy from the server never replaces the own town") {
    TestProfile profile;
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"it", "{}"}, {"cdt", "{\"name\":\"copy\"}"}},
                                       "42");
    TestGame game;
    Player* player = game.LoadPlayer();
    PlayerData::Set("name", "mine");
    player->Save();
    Subscription veto = Player::CanSave.Subscribe([](bool& allowed) { allowed = false; });
    player->Load("42");
    game.Frames(5);
    CHECK(TownName() == "copy");
    player->Save();
    player->Save(true);
    player->Load();
    game.Frames(5);
    CHECK(TownName() == "mine");
}
