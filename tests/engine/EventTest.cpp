#include "engine/base/Event.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <memory>
#include <random>
#include <vector>

#include "tests/TestScene.h"

namespace {

struct Listener : Component {
    int heard = 0;
    std::vector<int>* story = nullptr;
    int number = 0;
    void Hear(int) { ++heard; }
    void First(int) { story->push_back(number); }
    void Second(int) { story->push_back(number + 1); }
};

}  // namespace

TEST_CASE("a raise walks the list as it stood, and skips the dead and the dropped") {
    TestScene world;
    Event<int> event;
    SceneObject* object = world.scene->AddObject("a");
    auto* first = object->AddComponent<Listener>();
    auto* second = object->AddComponent<Listener>();
    int calls = 0;
    Subscription dropped;
    event.Add(first, [&](int) {
        ++calls;
        DestroyNow(second);
        dropped.Drop();
        event.Add(first, [&](int) { calls += 100; });
    });
    event.Add(second, [&](int) { calls += 10; });
    dropped = event.Subscribe([&](int) { calls += 10; });
    event(1);
    CHECK(calls == 1);
}

TEST_CASE("a method subscribed twice is called twice, and removed one by one") {
    TestScene world;
    Event<int> event;
    auto* listener = world.scene->AddObject("a")->AddComponent<Listener>();
    event.Add(listener, &Listener::Hear);
    event.Add(listener, &Listener::Hear);
    event(0);
    CHECK(listener->heard == 2);
    event.Remove(listener, &Listener::Hear);
    event(0);
    CHECK(listener->heard == 3);
}

TEST_CASE("whoever joins, leaves or dies, the others are called in the order in which they came") {
    TestScene world;
    SceneObject* object = world.scene->AddObject("a");
    for (int limit : {4, 300}) {
        CAPTURE(limit);
        Event<int> event;
        std::vector<int> story, expected;
        std::vector<Ref<Listener>> listeners;
        std::mt19937 random(1);
        for (int step = 0; step < 20 * limit; ++step) {
            if (int(listeners.size()) < limit / 2) {
                listeners.push_back(object->AddComponent<Listener>());
                listeners.back()->story = &story;
                listeners.back()->number = 2 * step;
            }
            std::size_t chosen = random() % listeners.size();
            Listener* listener = listeners[chosen];
            int number = listener->number + int(random() % 2);
            auto method = number % 2 ? &Listener::Second : &Listener::First;
            int change = int(expected.size()) < limit ? int(random() % 16) : 15;
            if (change < 9) {
                event.Add(listener, method);
                expected.push_back(number);
            } else if (change < 14) {
                event.Remove(listener, method);
                auto last = std::find(expected.rbegin(), expected.rend(), number);
                if (last != expected.rend()) expected.erase(std::next(last).base());
            } else {
                if (change == 14) {
                    event.RemoveAll(listener);
                } else {
                    DestroyNow(listener);
                    listeners.erase(listeners.begin() + std::ptrdiff_t(chosen));
                }
                std::erase_if(expected, [number](int other) { return other / 2 == number / 2; });
            }
            story.clear();
            event(0);
            REQUIRE(story == expected);
        }
    }
}

TEST_CASE("who leaves during a raise is still called once, and then kept by nobody") {
    TestScene world;
    Event<int> event;
    int calls = 0;
    auto kept = std::make_shared<int>();
    std::vector<Listener*> listeners;
    for (int i = 0; i < 100; ++i) {
        listeners.push_back(world.scene->AddObject("a")->AddComponent<Listener>());
        event.Add(listeners.back(), [&, kept](int) {
            if (++calls > 1) return;
            for (Listener* listener : listeners) event.RemoveAll(listener);
        });
    }
    event(0);
    CHECK(calls == 100);
    CHECK(kept.use_count() == 1);
    CHECK(event.IsEmpty());
}
