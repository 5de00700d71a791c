#include <doctest/doctest.h>

#include "engine/device/Preferences.h"
#include "engine/view/Texture.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "tests/StandInServer.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

class Friends : public TestProfile, public TestGame {
public:
    Friends() { manager = LoadPlayer()->GetComponent<SocialManager>(); }

    // Reads a section and writes it out again, so a test sees both what was understood and what is
    // kept.
    std::string Restored(const std::string& section) {
        manager->Deserialize(JsonObject::FromJson(section));
        return manager->Serialize().ToJson();
    }

    SocialManager* manager;
};

}  // namespace

TEST_CASE_FIXTURE(Friends, "Friends are read in all the forms in which they were written") {
    // A load time 100 seconds back is written out again, while one a whole day back is dropped.
    std::string now = std::to_string(Clocks::time - 100), old = std::to_string(Clocks::time - 86400);
    struct {
        // Names are trimmed, and a level in quotes becomes a number. The ids may come under a key
        // with a stray quote or as a numeric uid. Character codes are decoded even without their
        // backslash, but only with four hex digits, so "u0 du0" stays as it is. When an id occurs
        // twice, the later record wins.
        std::string read, written;
    } cases[] = {
        {R"({"id":"1","name":" Ann ","level":"7"})", R"({"id":"1","name":"Ann","level":7})"},
        {R"({"\"id":"1","first_name":"Bob","level":null})", R"({"id":"1","name":"Bob"})"},
        {R"({"uid":12,"name":"Caf\\u00e9 u041du0430"})", R"({"id":"12","name":"Caf\u00e9 \u041d\u0430"})"},
        {R"({"id":"1","name":"u0 du0"})", R"({"id":"1","name":"u0 du0"})"},
        {R"({"id":"","name":"nobody"},5)", ""},
        // They would name the player's own town, or a file elsewhere.
        {R"({"id":"data_0"},{"id":"Music"},{"id":"../1"})", ""},
        {R"({"id":"1","name":"A"},{"id":"1","name":"B"})", R"({"id":"1","name":"B"})"},
        {R"({"id":"1","name":"A","lt":")" + now + "\"}", R"({"id":"1","name":"A","lt":")" + now + "\"}"},
        {R"({"id":"1","name":"A","lt":")" + old + "\"}", R"({"id":"1","name":"A"})"},
    };
    for (const auto& [read, written] : cases) {
        CHECK(Restored("{\"friends\":[" + read + "]}") == "{\"friends\":[" + written + "]}");
    }
    CHECK(SocialManager::id() == "");
    // The "pl" record is the player's own and sets the id that both SocialManager and the current
    // Player report.
    Restored(R"({"friends":[],"pl":{"id":"99","name":"Me"}})");
    CHECK(SocialManager::id() == "99");
    CHECK(Player::Current()->UserId() == "99");
}

TEST_CASE_FIXTURE(Friends, "Ten times as many friends take ten times as long to read, not a hundred") {
    auto cost = [this](int count) {
        std::string list;
        for (int i = 0; i < count; ++i)
            list += (i ? ",{\"id\":\"" : "{\"id\":\"") + std::to_string(i) + "\"}";
        // Parsed before the clock starts, so that only Deserialize is measured.
        const JsonObject section = JsonObject::FromJson("{\"friends\":[" + list + "]}");
        std::clock_t best = std::numeric_limits<std::clock_t>::max();
        // The best of three runs is the one least disturbed by other work on the machine.
        for (int i = 0; i < 3; ++i) {
            const std::clock_t start = std::clock();
            manager->Deserialize(section);
            best = std::min(best, std::clock() - start);
        }
        return double(best);
    };
    // Linear work would cost about 10 times as much and quadratic work about 100 times; 50 lies
    // between them and leaves room for noise.
    CHECK(cost(20'000) < 50 * cost(2'000));
}

TEST_CASE_FIXTURE(Friends, "Towns are fetched one by one, and each one's end is told") {
    StandInServer server;
    server.Connect(folder);
    Restored(R"({"friends":[{"id":"1"},{"id":"2"},{"id":"3"}]})");
    // A text saved under a friend's id counts as that friend's town, which makes the third one
    // available without a download.
    Preferences::SetText("3", "a town");
    std::vector<SocialManager::SharedData> people = SocialManager::friends;
    CHECK(people[2]->Status() == SaveStatus::Available);
    std::string ends;
    for (const auto& person : people) {
        person->OnServerResponse.Add(manager, [&](SocialManager::SocialData* record, SaveStatus status) {
            ends += record->id + ":" + std::to_string(int(status)) + " ";
        });
    }
    // Announced beforehand, because asking for the third town, which is already there, logs this
    // error.
    ExpectError("Alredy loaded");
    for (const auto& person : people) SocialManager::DownLoadProfile(*person);
    // All three were asked for at once, but only the first request is under way; the second one
    // waits its turn and still reads as unavailable.
    CHECK(people[0]->Status() == SaveStatus::WaitingForResponse);
    CHECK(people[1]->Status() == SaveStatus::Unavailable);
    // Each end adds four characters, such as "1:0 ", so 8 means that two were told. The third
    // friend gets no call, as nothing was fetched.
    Until([&] { return ends.size() >= 8; });
    CHECK(ends == "1:0 2:0 ");
    // An end with status 0 doesn't count as a load, so the time stays unset.
    CHECK(people[0]->lastLoadTime == 0);
}

TEST_CASE_FIXTURE(Friends, "Photos are kept when they are photos") {
    StandInServer server;
    Restored(R"({"friends":[{"id":"1"},{"id":"2"},{"id":"3"}]})");
    std::vector<SocialManager::SharedData> people = SocialManager::friends;
    // Runs one download to its end, then asks LoadIcon for the picture, so the result shows what
    // was kept and not just what arrived.
    auto download = [&](const char* path, const SocialManager::SharedData& person) {
        RoutineHandle loading =
            StartRoutine(manager, SocialManager::DownloadPicture(server.Address(path), person));
        Until([&] { return !loading.IsRunning(); });
        return SocialManager::LoadIcon(*person);
    };
    auto photo = download("/pictures/honey_hill/icon.png", people[0]);
    // Stops the test when there is no picture, since the next line reads through it.
    REQUIRE(photo);
    CHECK(photo->Width() == 160);
    photo = download("/pictures/honey_hill/banner.png", people[1]);
    CHECK(photo->Size() == Vector2(256, 150));
    // A failed download still ends its routine, and LoadIcon then has nothing to give.
    CHECK_FALSE(download("/no_such_picture", people[2]));
}
