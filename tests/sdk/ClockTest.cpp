#include <doctest/doctest.h>

#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

TEST_CASE("durations choose the text that their language needs") {
    TestProfile profile;
    TestGame game;
    struct Case {
        float seconds;
        const char* text;
        const char* digits;
    };
    // The test's languages have none of these texts, so the key shows, with its values.
    for (Case c : {Case{0, "time_s#!#, 0", "00:00"}, {65, "time_ms#!#, 1, 5", "01:05"}, {59.9996f, "time_m#!#, 1", "01:00"},
                   {305, "time_ms#!#, 5, 5", "05:05"}, {3600, "time_h1#!#, 1", "1:00"}, {3601, "time_h1#!#, 1", "1:00"},
                   {3900, "time_hm#!#, 1, 5", "1:05"}, {39600, "time_h5#!#, 11", "11:00"}, {75600, "time_h1#!#, 21", "21:00"},
                   {79200, "time_h2#!#, 22", "22:00"}, {90000, "time_h5#!#, 25", "25:00"}}) {
        CHECK(Clocks::SecToTime(c.seconds) == std::string("#!#") + c.text);
        CHECK(Clocks::SecToTimeWithoutLetters(c.seconds) == c.digits);
    }
    Time::SetUnix(9 * 3600);
    CHECK(Clocks::GetClosestHour({18, 9, 12}) == 12);
    Time::SetUnix(20 * 3600);
    CHECK(Clocks::GetClosestHour({18, 9, 12}) == 9);
}

TEST_CASE("posted calls run in the next frame, the newest first, and a failure stops nobody") {
    TestProfile profile;
    TestGame game;
    std::string calls;
    for (const char* name : {"A", "B", "C"}) Delay::Call([&calls, name] { calls += name; });
    Delay::Call([&] {
        Delay::Call([&] { calls += "later"; });
        throw std::runtime_error("on purpose");
    });
    game.Frames(1);
    CHECK(calls == "CBA");
    game.Frames(1);
    CHECK(calls == "CBAlater");
    CHECK(game.errors.find("on purpose") != std::string::npos);
}

TEST_CASE("queued calls wait for their conditions, the most urgent first") {
    struct Gate : Delay::Condition {
        bool isOpen = false;
        int subscriptions = 0;
        bool IsValid() const override { return isOpen; }
        void Subscribe() override { ++subscriptions; }
        void Unsubscribe() override { --subscriptions; }
        void Open() {
            isOpen = true;
            CallConditionModified();
        }
    };
    TestProfile profile;
    TestGame game;
    std::string calls;
    auto call = [&calls](const char* name) { return [&calls, name] { calls += name; }; };
    auto gate = std::make_shared<Gate>();
    Delay& queue = *Delay::Queue();
    int owner = 0;
    queue.CallInQueue(call("X"));
    queue.CallInQueue(call("Y"), {}, Delay::Priority::High);
    queue.CallInQueue(call("Z"));
    queue.CallInQueue(&owner, call("old"), {gate});
    queue.CallInQueue(&owner, call("new"), {gate});
    queue.CallInQueue(call("low"), {gate}, Delay::Priority::Low);
    CHECK(gate->subscriptions == 1);
    game.Frames(4);
    CHECK(calls == "YXZ");
    gate->Open();
    game.Frames(4);
    CHECK(calls == "YXZnewlow");
    CHECK(gate->subscriptions == 0);
    CHECK(queue.IsEmpty());
}
