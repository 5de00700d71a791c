#include <doctest/doctest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <random>
#include <thread>

#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

enum Stored { none, damaged, foreign, badLevel, good };

void Fill(int slot, Stored content) {
    std::string name = std::to_string(slot);
    TextMap document{{"en", "{}"}, {"it", "{}"}, {"cdt", "{\"name\":\"" + name + "\"}"}, {"ver", "1.0"}};
    if (content == badLevel) document["lvl"] = "many";
    std::string user = content == foreign ? "42" : ProfileSlots::Sole();
    if (content != none) ServerDataTransfer::SaveDataOnPref(user, document, ProfileSlots::Key(slot));
    if (content == damaged) {
        std::string text = Preferences::GetText(ProfileSlots::Key(slot));
        Preferences::SetText(ProfileSlots::Key(slot), text.substr(0, text.size() / 2));
    }
}

std::string Name() {
    return PlayerData::Get<std::string>("name");
}

std::vector<std::string> Texts(const char* prefix) {
    std::vector<std::string> texts;
    for (int i = 0; i < 3; ++i) texts.push_back(Preferences::GetText(prefix + std::to_string(i)));
    return texts;
}

}  // namespace

TEST_CASE("The best profile there is gets loaded, and nothing good is replaced") {
    struct {
        Stored slots[3];
        const char* loaded;  // empty when the load fails
        const char* fixed;   // after the player asked for a repair
    } cases[] = {
        {{damaged, good, good}, "1", ""},     {{foreign, none, good}, "2", ""},
        {{none, good, good}, "1", ""},        {{damaged, damaged, damaged}, "", "new"},
        {{damaged, none, none}, "", "new"},   {{badLevel, good, good}, "", "1"},
        {{badLevel, damaged, good}, "", "2"}, {{foreign, foreign, none}, "", "new"},
    };
    for (const auto& expected : cases) {
        CAPTURE(&expected - cases);
        TestProfile profile;
        for (int slot = 0; slot < 3; ++slot) Fill(slot, expected.slots[slot]);
        Preferences::Flush();
        std::vector<std::string> before = Texts("data_");
        {
            TestGame game;
            game.ExpectError("");
            Player* player = game.LoadPlayer();
            CHECK(Texts("data_") == before);
            std::string name = expected.loaded;
            if (name.empty()) {
                CHECK(player->LoadingPhase == Player::LoadPhase::Failed);
                player->Save(true);
                CHECK(Texts("data_") == before);
                Player::TryFix(true);
                game.Frames(5);
                name = expected.fixed;
            }
            CHECK(player->Loaded());
            CHECK(Name() == (name == "new" ? "" : name));
            PlayerData::Set("name", "saved");
            player->Save();
        }
        // What could not be read is still there for whoever can read it.
        std::vector<std::string> after = Texts("data_");
        std::vector<std::string> kept = Texts("lost_");
        after.insert(after.end(), kept.begin(), kept.end());
        for (int slot = 0; slot < 3; ++slot) {
            if (expected.slots[slot] != good) CHECK(std::ranges::count(after, before[std::size_t(slot)]) > 0);
        }
        profile.Reopen();
        TestGame next;
        CHECK(next.LoadPlayer()->Loaded());
        CHECK(Name() == "saved");
    }
}

TEST_CASE("Repairs come to an end when every slot has the same fault") {
    TestProfile profile;
    for (int slot = 0; slot < 3; ++slot) Fill(slot, badLevel);
    TestGame game;
    game.ExpectError("Header value \"lvl\"");
    Player* player = game.LoadPlayer();
    int repairs = 0;
    for (; !player->Loaded() && repairs < 5; ++repairs) {
        Player::TryFix(true);
        game.Frames(5);
    }
    CHECK(repairs == 3);
    CHECK(player->IsNewProfile);
    for (int i = 0; i < 3; ++i) CHECK(Preferences::Has("lost_" + std::to_string(i)));
}

TEST_CASE("A full disk keeps the last save, and the next one succeeds when there is room again") {
    TestProfile profile;
    signal(SIGXFSZ, SIG_IGN);
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    {
        TestGame game;
        Player* player = game.LoadPlayer();
        int saves = 0;
        Subscription counter = Player::OnSaved.Subscribe([&](Player*) { ++saves; });
        PlayerData::Set("name", "first");
        player->Save();
        CHECK(saves == 1);

        PlayerData::Set("name", "second");
        Time::SetUnix(Time::UnixExact() + 86'400);
        CHECK(player->IsDateChangedNow());
        rlimit tight{500, limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &tight);
        game.ExpectError("File too large");
        game.ExpectError("The profile was not stored.");
        player->Save();
        setrlimit(RLIMIT_FSIZE, &limit);
        CHECK(saves == 1);
        // The next save would give the presents of the new day again.
        CHECK_FALSE(player->IsDateChangedNow());
    }
    profile.Reopen();
    TestGame game;
    Player* player = game.LoadPlayer();
    CHECK(Name() == "first");
    PlayerData::Set("name", "third");
    player->Save();
    profile.Reopen();
    player->Load();
    game.Frames(5);
    CHECK(Name() == "third");
}

TEST_CASE("A game that is killed at any moment loses nothing that was saved") {
    TestProfile profile;
    // The children use the profile; only one game at a time may.
    TestProfile elsewhere;
    std::mt19937 random(7);
    int earned = 0;
    int longest = 30000;
    for (int round = 0; round < 40; ++round) {
        int before = earned;
        int pipes[2];
        REQUIRE(pipe(pipes) == 0);
        pid_t child = fork();
        if (child == 0) {
            Preferences::Open(profile.folder);
            TestGame game;
            Player* player = game.LoadPlayer();
            Subscription told = Player::OnSaved.Subscribe([&](Player*) {
                int coins = PlayerData::Get<int>("coins");
                if (write(pipes[1], &coins, sizeof coins) < 0) _exit(1);
            });
            while (true) {
                PlayerData::Set("coins", PlayerData::Get<int>("coins") + 1);
                player->Save();
                game.Frames(1);
            }
        }
        close(pipes[1]);
        std::this_thread::sleep_for(std::chrono::microseconds(random() % unsigned(longest)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int coins; read(pipes[0], &coins, sizeof coins) == sizeof coins;) earned = coins;
        close(pipes[0]);

        Preferences::Open(profile.folder);
        {
            TestGame game;
            CHECK(game.LoadPlayer()->Loaded());
            int coins = PlayerData::Get<int>("coins");
            CHECK(coins >= earned);
            CHECK(coins <= earned + 1);
            earned = coins;
        }
        Preferences::Open(elsewhere.folder);
        // A slow machine needs longer until the first save.
        if (earned == before) longest += longest / 4;
    }
    CHECK(earned > 40);
}
