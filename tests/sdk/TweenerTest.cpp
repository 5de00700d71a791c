/*
 * Steps a FloatLinearTweener in tenths of a second and records each value and each finish it
 * reports. The fixture sets a run from 0 to 1, at 2 per second forward and 4 per second back, so a
 * step forward adds 0.2 and a step back takes 0.4.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "engine/scene/Frame.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"
#include "tests/TestScene.h"

namespace {

struct Fixture : TestScene {
    SceneObject* object = scene->AddObject("Arrow");
    FloatLinearTweener* tweener = object->AddComponent<FloatLinearTweener>();
    std::vector<float> values;
    std::vector<bool> finished;

    Fixture() {
        tweener->Set(
            0, 0, 1, 2, 4, [this](float value) { values.push_back(value); },
            [this](bool forward) { finished.push_back(forward); });
    }

    void Steps(int count) {
        for (int i = 0; i < count; ++i) Frame::Step(0.1f);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "a tweener arrives exactly and tells which end it reached") {
    tweener->PlayForward();
    CHECK(values.empty());
    Steps(4);
    CHECK(finished.empty());
    Steps(3);
    // Five steps of 0.2 reach the end, and the two steps after them report nothing more.
    CHECK(values.size() == 5);
    CHECK(values.back() == 1);
    CHECK(finished == std::vector<bool>{true});
    CHECK(tweener->done);
}

TEST_CASE_FIXTURE(Fixture, "turning round goes back from the present value") {
    tweener->PlayForward();
    Steps(3);
    tweener->PlayReverse();
    Steps(1);
    // Three steps forward give 0.6, and one back leaves 0.2. The next would pass 0, so it is held
    // there.
    CHECK(values.back() == doctest::Approx(0.2f));
    Steps(1);
    CHECK(values.back() == 0);
    CHECK(finished == std::vector<bool>{false});
}

TEST_CASE_FIXTURE(Fixture, "a tweener that is set to its end reports it, but no finish") {
    tweener->PlayForward();
    Steps(1);
    tweener->SetToFinished();
    Steps(2);
    CHECK(values == std::vector<float>{0.2f, 1});
    CHECK(finished.empty());
}

TEST_CASE_FIXTURE(Fixture, "a finish that plays the other way swings for ever") {
    tweener->onFinished = [this](bool forward) { forward ? tweener->PlayReverse() : tweener->PlayForward(); };
    tweener->PlayForward();
    Steps(30);
    // Up takes about five steps and down three, which leaves room for three arrivals in 30 steps.
    CHECK(std::count(values.begin(), values.end(), 1.0f) >= 3);
}

TEST_CASE_FIXTURE(Fixture, "a finish may set the tweener anew") {
    std::string calls;
    auto next = [&](bool) { calls += "next"; };
    tweener->onFinished = [this, next, text = std::string("a long text that lies in memory of its own"),
                           &calls](bool) {
        // Set replaces the function that is just running. Its text is read afterwards, so the
        // tweener has to keep the old function alive until it returns.
        tweener->Set(0, 0, 1, 100, 100, {}, next);
        tweener->PlayForward();
        calls += text.substr(0, 6) + " ";
    };
    tweener->PlayForward();
    Steps(10);
    CHECK(calls == "a long next");
}

TEST_CASE_FIXTURE(Fixture, "a tweener whose object slept in the middle of a run can play again") {
    tweener->PlayForward();
    Steps(2);
    object->SetActive(false);
    tweener->PlayForward();
    Steps(2);
    // While the object sleeps, PlayForward brings no new values, but it mustn't spoil the later
    // run either.
    CHECK(values.size() == 2);
    object->SetActive(true);
    tweener->PlayForward();
    Steps(5);
    CHECK(values.back() == 1);
}
