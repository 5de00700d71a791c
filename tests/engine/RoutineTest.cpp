#include "engine/scene/Routine.h"

#include <doctest/doctest.h>

#include <string>

#include "engine/base/LogWatch.h"
#include "engine/scene/Frame.h"
#include "tests/TestScene.h"

namespace {

std::string story;

struct Host : Component {};

struct Player : Component {
    RoutineHandle other;

    Routine Count(int steps, std::string mark) {
        for (int i = 0; i < steps; ++i) {
            story += mark;
            co_await NextFrame();
        }
        story += mark + "!";
    }
    Routine WaitFor(RoutineHandle handle) {
        co_await handle;
        story += "after ";
    }
    Routine Nested() {
        story += "( ";
        co_await Count(1, "n");
        story += ") ";
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("no");
    }
    Routine StopSelf() {
        StopRoutines(this);
        story += "still ";
        co_await NextFrame();
        story += "never ";
    }
    Routine Wait(double seconds) {
        co_await Seconds(seconds);
        story += "woke ";
    }
};

struct Fixture : TestScene {
    Fixture() { story.clear(); }
    Player* player = scene->AddObject("player")->AddComponent<Player>();
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "the first stretch runs at once, and who waits goes on in the same frame") {
    RoutineHandle count = StartRoutine(player, player->Count(1, "c"));
    CHECK(story == "c");
    StartRoutine(player, player->WaitFor(count));
    Frame::Step(0.01f);
    CHECK(story == "cc!after ");
    StartRoutine(player, player->WaitFor(count));
    CHECK(story == "cc!after after ");
    count.Stop();

    story.clear();
    StartRoutine(player, player->Nested());
    Frame::Step(0.01f);
    CHECK(story == "( nn!) ");
}

TEST_CASE_FIXTURE(Fixture, "waiting for a failed routine goes on, for a stopped one never") {
    auto watch = Log::Watch([](LogType, std::string_view) {}, true);
    StartRoutine(player, player->WaitFor(StartRoutine(player, player->Fail())));
    Frame::Step(0.01f);
    CHECK(story == "after ");

    story.clear();
    RoutineHandle count = StartRoutine(player, player->Count(3, "c"), "counting");
    StartRoutine(player, player->WaitFor(count));
    StopRoutines(player, "counting");
    Frame::Run(0.2);
    CHECK(story == "c");
    CHECK(!count.IsRunning());
}

TEST_CASE_FIXTURE(Fixture, "a routine stopped in its own step finishes that step") {
    StartRoutine(player, player->StopSelf());
    Frame::Run(0.1);
    CHECK(story == "still ");
}

TEST_CASE_FIXTURE(Fixture, "a routine ends with its host's activity and with the object whose method it is") {
    auto* host = Scenes::Active()->AddObject("host")->AddComponent<Host>();
    StartRoutine(host, player->Wait(0.1));
    host->SetEnabled(false);
    Frame::Run(0.2);
    CHECK(story == "woke ");

    story.clear();
    StartRoutine(host, player->Wait(0.1));
    host->GetObject()->SetActive(false);
    host->GetObject()->SetActive(true);
    Frame::Run(0.2);
    CHECK(story.empty());

    host->GetObject()->SetActive(false);
    CHECK(!StartRoutine(host, player->Count(0, "never")));
    host->GetObject()->SetActive(true);

    StartRoutine(host, player->Wait(0.1));
    DestroyNow(player);
    Frame::Run(0.2);
    CHECK(story.empty());
}
