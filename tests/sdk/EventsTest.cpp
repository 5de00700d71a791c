/*
 * Raises events through Execute, which merges the handlers' yes or no answers, and through
 * TryExecute, which gathers what they throw into one text.
 */
#include "sdk/Scripts/Tools/Events.h"

#include <doctest/doctest.h>

#include <stdexcept>

using Extensions::FuncMode;

TEST_CASE("a consent event asks everybody and combines the answers by the mode") {
    ConsentEvent<int> event;
    CHECK(Extensions::Execute(event, 1) == false);
    // With nobody to ask, the last argument is the answer; left out, it counts as false.
    CHECK(Extensions::Execute(event, 1, FuncMode::All, true) == true);

    std::string asked;
    Subscription yes = event.Subscribe([&](int) { return asked += "y", true; });
    Subscription no = event.Subscribe([&](int) { return asked += "n", false; });
    CHECK(Extensions::Execute(event, 1, FuncMode::Any) == true);
    CHECK(Extensions::Execute(event, 1, FuncMode::All) == false);
    // Both calls asked both handlers, in the order of subscription: Any does not stop at the first
    // yes.
    CHECK(asked == "ynyn");
    // A mode that is neither Any nor All gives false without asking, even with true as the last
    // argument.
    CHECK(Extensions::Execute(event, 1, FuncMode(2), true) == false);
    CHECK(asked == "ynyn");
}

TEST_CASE("failures of a tried event are collected while the others still run") {
    Event<int, bool> event;
    // An empty result means that nothing was thrown.
    CHECK(!Extensions::TryExecute(event, 1, true));
    int calls = 0;
    Subscription first = event.Subscribe([](int, bool) { throw std::runtime_error("one"); });
    Subscription second = event.Subscribe([&](int, bool) { ++calls; });
    CHECK(*Extensions::TryExecute(event, 1, true) == "std::runtime_error: one");
    Subscription third = event.Subscribe([](int, bool) { throw std::runtime_error("two"); });
    CHECK(*Extensions::TryExecute(event, 1, true) == "std::runtime_error: one\nstd::runtime_error: two");
    CHECK(calls == 2);
}
