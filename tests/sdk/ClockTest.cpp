/*
 * Covers the time tools: texts for durations, the local clock, calls put off to later frames or
 * until a condition holds, and handles that keep an engine object alive. Most of these act only
 * when a frame runs, so the tests step frames by hand and check what has happened by then and what
 * has not. The order of calls is read from a string to which each call adds its name.
 */
#include <doctest/doctest.h>

#include <thread>

#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/WeakEngineObject.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

// The hour keys follow the plural forms of languages with three of them: 1 and 21 take h1, 22
// takes h2, and 11 and 25 take h5. So 11 must not be treated like 21. Seconds are rounded first,
// which makes 59.9996 a full minute, and they are dropped once there are hours, as 3601 shows.
TEST_CASE("durations choose the text that their language needs") {
    TestProfile profile;
    TestGame game;
    struct Case {
        float seconds;
        const char* text;
        const char* digits;
    };
    // The test's languages have none of these texts, so the key shows, with its values.
    for (Case c : {Case{0, "time_s#!#, 0", "00:00"},
                   {65, "time_ms#!#, 1, 5", "01:05"},
                   {59.9996f, "time_m#!#, 1", "01:00"},
                   {305, "time_ms#!#, 5, 5", "05:05"},
                   {3600, "time_h1#!#, 1", "1:00"},
                   {3601, "time_h1#!#, 1", "1:00"},
                   {3900, "time_hm#!#, 1, 5", "1:05"},
                   {39600, "time_h5#!#, 11", "11:00"},
                   {75600, "time_h1#!#, 21", "21:00"},
                   {79200, "time_h2#!#, 22", "22:00"},
                   {90000, "time_h5#!#, 25", "25:00"}}) {
        CHECK(Clocks::SecToTime(c.seconds) == std::string("#!#") + c.text);
        CHECK(Clocks::SecToTimeWithoutLetters(c.seconds) == c.digits);
    }
    using Digits = std::vector<int>;
    // Below an hour the digits are minutes and seconds, 12:34. From an hour on they are hours and
    // minutes, 26:05.
    CHECK(Clocks::SecToArray(754) == Digits{1, 2, 3, 4});
    CHECK(Clocks::SecToArray(26 * 3600 + 5 * 60) == Digits{2, 6, 0, 5});
    // Hours outside the day count as its ends: -3 as 0 and 24 as 23.
    for (auto [hour, text] : {std::pair{-3, "12 am"}, {7, "7 am"}, {12, "12 pm"}, {24, "11 pm"}}) {
        CHECK(Clocks::HourToString(hour) == text);
    }
}

TEST_CASE("the clock shows local time, and its days change at local midnight") {
    TestProfile profile;
    TestGame game;
    // 2024-01-01, a second before midnight two hours east of Greenwich.
    constexpr std::int64_t newYear = 63'839'664'000;
    // The Unix time is 22:00 in Greenwich, and the offset of 7200 seconds makes it midnight.
    // Clocks::time counts the local seconds since the start of year 1, while UnixTime stays free
    // of the offset.
    Time::SetUnix(1'704'060'000 - 1, 7200);
    game.Frames(1);
    CHECK(Clocks::time == newYear - 1);
    // After the last hour of the list the search goes on with the next day. The hours need no
    // order.
    CHECK(Clocks::GetClosestHour({18, 9, 12}) == 9);
    game.Frames(60);
    CHECK(Clocks::time == newYear);
    CHECK(Clocks::UnixTime() == 1'704'060'000);
    // The current hour doesn't count as the next one: at 9 the answer is 12.
    for (auto [hour, next] : {std::pair{0, 9}, {9, 12}, {10, 12}, {20, 9}}) {
        Time::SetUnix(hour * 3600);
        CHECK(Clocks::GetClosestHour({18, 9, 12}) == next);
    }
}

TEST_CASE("the time played in earlier sessions is taken from the first profile that has one") {
    TestProfile profile;
    TestGame game;
    std::int64_t played = Clocks::timeSienceStartup();
    // 0 means that a profile has no time yet, so it is passed over. 500 is taken, and the 900
    // after it changes nothing.
    for (std::int64_t total : {0, 500, 900}) Clocks::SetTotalTimeInGame(total);
    CHECK(Clocks::totalTimeInGame() == played + 500);
}

TEST_CASE("posted calls run in the next frame, the newest first, and a failure stops nobody") {
    TestProfile profile;
    TestGame game;
    game.ExpectError("on purpose");
    std::string calls;
    for (const char* name : {"A", "B", "C"}) Delay::Call([&calls, name] { calls += name; });
    // Posted last, so it runs first. It throws before the other three have had their turn, and
    // they still run. What it posts itself waits for the frame after.
    Delay::Call([&] {
        Delay::Call([&] { calls += "later"; });
        throw std::runtime_error("on purpose");
    });
    game.Frames(1);
    CHECK(calls == "CBA");
    game.Frames(1);
    CHECK(calls == "CBAlater");

    // One frame of waiting, then the next frame's calls.
    Delay::CallIn([&] { calls = "in"; }, 0);
    game.Frames(1);
    CHECK(calls == "CBAlater");
    game.Frames(1);
    CHECK(calls == "in");
}

TEST_CASE("queued calls wait for their conditions, the most urgent first") {
    // Counts how often the queue listens to it, to show that it signs up once for all calls and
    // lets go when none needs it any more.
    struct Gate : Delay::Condition {
        bool isOpen = false;
        int subscriptions = 0;
        bool IsValid() const override { return isOpen; }
        void Subscribe() override { ++subscriptions; }
        void Unsubscribe() override { --subscriptions; }
        void Open() {
            // The state changes before the notice, so whoever asks IsValid in answer to it finds
            // the gate open.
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
    const Object* owner = &queue;
    queue.CallInQueue(call("X"));
    queue.CallInQueue(call("Y"), {}, Delay::Priority::High);
    queue.CallInQueue(call("Z"));
    queue.CallInQueue(owner, call("old"), {gate});
    // The same owner again: this call takes the place of "old", which never runs.
    queue.CallInQueue(owner, call("new"), {gate});
    queue.CallInQueue(call("low"), {gate}, Delay::Priority::Low);
    CHECK(gate->subscriptions == 1);
    game.Frames(4);
    // Y goes first by its priority, and X and Z keep the order in which they came. The calls
    // behind the gate hold up nobody.
    CHECK(calls == "YXZ");
    gate->Open();
    game.Frames(4);
    CHECK(calls == "YXZnewlow");
    CHECK(gate->subscriptions == 0);
    CHECK(queue.IsEmpty());

    // The second runs though the check has passed its place already.
    gate->isOpen = false;
    queue.CallInQueue(owner, call("never"), {gate}, Delay::Priority::High);
    // B is queued before the text is set to "A". If B ran right inside CallInQueue, its letter
    // would be overwritten, so "AB" shows that it runs afterwards.
    queue.CallInQueue([&] {
        queue.CallInQueue(call("B"), {}, Delay::Priority::Maximum);
        calls = "A";
    });
    game.Frames(8);
    CHECK(calls == "AB");
    CHECK(queue.IsWaitingForCall());
    // Only the call behind the closed gate is left. Taking it out ends the subscription too, and a
    // second try finds nothing.
    CHECK(queue.RemoveFromQueue(owner));
    CHECK_FALSE(queue.RemoveFromQueue(owner));
    CHECK(gate->subscriptions == 0);
}

TEST_CASE("an engine object goes when nobody holds its handle") {
    TestProfile profile;
    TestGame game;
    Ref<SceneObject> first = Scenes::Active()->AddObject("first"),
                     second = Scenes::Active()->AddObject("second");
    WeakEngineObject<SceneObject> cache(first);
    auto handle = cache.Get();
    game.Frames(3);
    REQUIRE(first);
    // The handle stays the same and now leads to the second object. The first is let go without
    // being destroyed, as the end of the block shows.
    cache.Set(second);
    CHECK(handle->Ref == second);
    // The last handle is dropped on another thread. The cache is empty at once, but the object
    // itself goes only in the next frame of the game.
    std::thread([held = std::move(handle)]() mutable { held.reset(); }).join();
    CHECK_FALSE(cache.Exists());
    CHECK(second);
    game.Frames(1);
    CHECK_FALSE(second);
    CHECK(first);

    cache.Set(first);
    // Dispose gives the object up as well, though no handle was ever taken for it.
    cache.Dispose();
    game.Frames(3);
    CHECK_FALSE(first);
    CHECK(cache == WeakEngineObject<SceneObject>());
}
