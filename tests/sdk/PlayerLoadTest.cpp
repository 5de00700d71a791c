#include <doctest/doctest.h>

#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

// 2024-05-01 12:00:00 in Greenwich.
constexpr double noon = 1714564800;

void Store(const TextMap& document) {
    ServerDataTransfer::SaveDataOnPref(ProfileSlots::Sole(), document, ProfileSlots::Key(0));
    Preferences::Flush();
}

const TextMap plainTown{{"en", "{}"}, {"it", "{}"}, {"lvl", "3"}, {"ver", "1.0"}};

TextMap With(std::string key, std::string text) {
    TextMap document = plainTown;
    document[key] = std::move(text);
    return document;
}

// What the town in a slot is called.
std::string Name(int slot) {
    if (Preferences::GetText(ProfileSlots::Key(slot)).empty()) return "none";
    REQUIRE(ServerDataTransfer::getDataFromPref(ProfileSlots::Sole(), ProfileSlots::Key(slot)));
    TextMap document = ServerDataTransfer::lastLoadedData;
    return JSONHelper::Get(JsonObject::FromJson(document["cdt"]), "name", "plain");
}

}  // namespace

TEST_CASE("A load takes five frames, each with its own phase") {
    TestProfile profile;
    Store(plainTown);
    TestGame game;
    std::string events;
    auto note = [&](const char* name) {
        return [&events, name](Player* player, bool firstLoad) {
            events += name + std::to_string(int(player->LoadingPhase)) + (firstLoad ? "! " : " ");
        };
    };
    Subscription before = Player::OnBeforeLoad.Subscribe(note("before"));
    Subscription loaded = Player::OnLoaded.Subscribe(note("loaded"));
    Subscription after = Player::OnAfterLoaded.Subscribe(note("after"));
    PlayerData::SerializationSubscribe<std::string>("x", {},
                                                    [&](Player*, std::string) { events += "read "; });

    Player* player = game.MakePlayer();
    CHECK(events == "before1! ");
    game.Frames(1);
    CHECK(events == "before1! read ");
    game.Frames(1);
    CHECK(events == "before1! read loaded4! ");
    game.Frames(1);
    CHECK(events == "before1! read loaded4! after5! ");
    CHECK(player->Loaded());
    CHECK(Name(1) == "none");
    game.Frames(1);
    CHECK(Name(1) == "plain");

    events.clear();
    player->Load();
    CHECK_FALSE(player->Loaded());
    game.Frames(4);
    CHECK(events == "before1 read loaded4 after5 ");
}

TEST_CASE("The backups follow the saves of the last runs") {
    TestProfile profile;
    const char* expected[] = {"S1 none none", "S2 S1 none", "S3 S2 S1"};
    for (int run = 1; run <= 3; ++run) {
        {
            TestGame game;
            Player* player = game.LoadPlayer();
            CHECK(player->sessionNumber == run);
            PlayerData::Set("name", "S" + std::to_string(run));
            player->Save();
            CHECK(Name(0) + " " + Name(1) + " " + Name(2) == expected[run - 1]);
        }
        profile.Reopen();
    }
}

TEST_CASE("A new device begins a new town") {
    TestProfile profile;
    TestGame game;
    Player* player = game.LoadPlayer();
    CHECK(player->Loaded());
    CHECK(player->IsNewProfile);
    CHECK(player->level() == 1);
    CHECK(player->VersionLoaded == Player::VersionCurrent());
    CHECK(player->IsDateChanged);
    CHECK_FALSE(player->IsDaily);
    CHECK_FALSE(Player::HaveSaves());
    CHECK(player->GetComponent<PlayerData>()->Player == player);
    std::size_t parts = player->Components.size();
    CHECK(player->AddComponent<PlayerData>() == player->GetComponent<PlayerData>());
    CHECK(player->Components.size() == parts);
}

TEST_CASE("A profile of an older game is announced with its version") {
    TestProfile profile;
    Store(With("ver", "0.9"));
    TestGame game;
    std::string versions;
    Subscription listener =
        Player::OnVersionChanged.Subscribe([&](Player* player, const GameVersion& version) {
            versions += version.ToString() + (player->Loaded() ? " loaded" : "");
        });
    game.LoadPlayer();
    CHECK(versions == "0.9 loaded");
}

TEST_CASE("What can't be read is told and never saved over") {
    struct {
        const char* key;
        const char* text;
    } cases[] = {{"lvl", "three"},      {"lvl", "99999999999"}, {"sno", "-"},
                 {"time", "1.5"},       {"ver", "one"},         {"last", "4611686018427387903"},
                 {"cdt", "{\"name\":"}, {"zn", "[1]"},          {"cdt", "not an object"}};
    for (const auto& damaged : cases) {
        CAPTURE(damaged.key);
        CAPTURE(damaged.text);
        TestProfile profile;
        Store(With(damaged.key, damaged.text));
        TestGame game;
        game.ExpectError("");
        Player* player = game.LoadPlayer();
        CHECK(player->LoadingPhase == Player::LoadPhase::Failed);
        std::string before = Preferences::GetText("data_0");
        player->Save(true);
        CHECK(Preferences::GetText("data_0") == before);
        CHECK(Name(1) == "none");
    }
}

TEST_CASE("The last save tells whether a day has begun since, at five in the morning") {
    constexpr double hour = 3600;
    constexpr double midnight = noon - 12 * hour;
    struct {
        double saved;
        double loaded;
        bool isDateChanged;
        bool isDaily;
    } cases[] = {{midnight + 5 * hour - 60, midnight + 5 * hour + 60, true, true},
                 {midnight + 5 * hour + 60, midnight + 29 * hour - 60, false, true},
                 {midnight + 5 * hour + 60, midnight + 29 * hour + 60, true, true},
                 {midnight + 5 * hour + 60, midnight + 54 * hour, true, false},
                 {midnight + 10 * hour, midnight + 4 * hour, false, true}};
    for (const auto& expected : cases) {
        CAPTURE((expected.saved - midnight) / hour);
        TestProfile profile;
        // Two hours ahead of Greenwich.
        Store(With("last", std::to_string(BinaryDate::Encode(expected.saved - 2 * hour))));
        TestGame game;
        if (expected.loaded < expected.saved) game.ExpectError("Clock is going backward");
        Time::SetUnix(expected.loaded - 2 * hour, 7200);
        Player* player = game.LoadPlayer();
        CHECK(player->Loaded());
        CHECK(player->IsDateChanged == expected.isDateChanged);
        CHECK(player->IsDaily == expected.isDaily);
    }
    for (const char* text : {"yesterday", "0"}) {
        TestProfile profile;
        Store(With("last", text));
        TestGame game;
        Player* player = game.LoadPlayer();
        CHECK(player->Loaded());
        CHECK(player->IsDateChanged == (text[0] == '0'));
        CHECK(player->IsDaily == (text[0] != '0'));
    }
}

TEST_CASE("Pauses save, and long ones begin a new session") {
    TestProfile profile;
    TestGame game;
    Time::SetUnix(noon);
    Player* player = game.LoadPlayer();
    int saves = 0;
    Subscription counter = Player::OnSaved.Subscribe([&](Player*) { ++saves; });
    for (int away : {180, 181}) {
        Frame::SendPause(true);
        Time::SetUnix(Time::UnixExact() + away);
        Frame::SendPause(false);
    }
    CHECK(player->sessionNumber == 2);
    CHECK(saves == 4);
    game.Wait(361);
    CHECK(saves == 6);
    Subscription veto = Player::CanSave.Subscribe([](bool& allowed) { allowed = false; });
    Frame::SendQuit();
    CHECK(saves == 6);
    player->Save(true);
    CHECK(saves == 7);
    // There is nothing to save while a town is on its way in.
    player->Load();
    Frame::SendPause(true);
    Frame::SendQuit();
    CHECK(saves == 7);
}
