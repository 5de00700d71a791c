// What the engine adds to the work of components, routines and copies, against a bare loop that does the same
// by hand.

#include <chrono>
#include <coroutine>
#include <cstdio>
#include <memory>

#include "engine/RegisterClasses.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"

namespace {

volatile int sink = 0;

struct Ticker : Component {
    int ticks = 0;
    void Update() override { ++ticks; }
};

struct PlainTicker {
    int ticks = 0;
    virtual ~PlainTicker() = default;
    virtual void Update() { ++ticks; }
};

struct Sleeper : Component {
    int ticks = 0;
    Routine Wait() {
        while (true) {
            ++ticks;
            co_await NextFrame();
        }
    }
};

struct PlainRoutine {
    struct promise_type {
        PlainRoutine get_return_object() {
            return {std::coroutine_handle<promise_type>::from_promise(*this)};
        }
        std::suspend_never initial_suspend() { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() {}
    };
    std::coroutine_handle<promise_type> handle;
};
PlainRoutine PlainWait(int& ticks) {
    while (true) {
        ++ticks;
        co_await std::suspend_always();
    }
}

// Of the fastest of many runs, in nanoseconds for each piece of work.
template <class Work>
double Time(int pieces, Work work) {
    double best = 1e9;
    for (int run = 0; run < 40; ++run) {
        auto begin = std::chrono::steady_clock::now();
        work();
        best = std::min(
            best, std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - begin).count());
    }
    return best / pieces;
}

void Print(const char* name, int count, double ours, double plain) {
    std::printf("%-12s %7d: %6.1f ns, by hand %6.1f ns, %4.1f times\n", name, count, ours, plain,
                ours / plain);
}

void Components(int count) {
    Scenes::Clear();
    double idle = Time(1, [] { Frame::Step(1 / 60.0f); });
    Scene* scene = Scenes::Active();
    for (int i = 0; i < count; ++i) scene->AddObject("ticker")->AddComponent<Ticker>();
    Frame::Step(1 / 60.0f);
    double ours = Time(count, [] { Frame::Step(1 / 60.0f); }) - idle / count;
    std::vector<PlainTicker> plain;
    plain.resize(std::size_t(count));
    std::vector<PlainTicker*> list;
    for (PlainTicker& ticker : plain) list.push_back(&ticker);
    Print("update", count, ours, Time(count, [&] {
              for (PlainTicker* ticker : list) ticker->Update();
              sink = plain[0].ticks;
          }));
}

void Routines(int count) {
    Scenes::Clear();
    auto* sleeper = Scenes::Active()->AddObject("sleeper")->AddComponent<Sleeper>();
    for (int i = 0; i < count; ++i) StartRoutine(sleeper, sleeper->Wait());
    Frame::Step(1 / 60.0f);
    double ours = Time(count, [] { Frame::Step(1 / 60.0f); });
    int ticks = 0;
    std::vector<PlainRoutine> plain;
    for (int i = 0; i < count; ++i) plain.push_back(PlainWait(ticks));
    Print("routine", count, ours, Time(count, [&] {
              for (PlainRoutine& routine : plain) routine.handle.resume();
              sink = ticks;
          }));
    for (PlainRoutine& routine : plain) routine.handle.destroy();
}

struct PlainObject {
    std::string name;
    std::vector<std::unique_ptr<PlainObject>> children;
    std::vector<std::unique_ptr<PlainTicker>> components;
    std::unique_ptr<PlainObject> Copy() const {
        auto copy = std::make_unique<PlainObject>();
        copy->name = name;
        for (const auto& component : components)
            copy->components.push_back(std::make_unique<PlainTicker>(*component));
        for (const auto& child : children) copy->children.push_back(child->Copy());
        return copy;
    }
};

void Copies() {
    Scenes::Clear();
    auto* original = Create<SceneObject>("original");
    PlainObject plain{"original", {}, {}};
    for (int i = 1; i < 20; ++i) {
        auto* child = Create<SceneObject>("child");
        child->AddComponent<Ticker>();
        child->SetParent(original, Keep::Local);
        plain.children.push_back(std::make_unique<PlainObject>(PlainObject{"child", {}, {}}));
        plain.children.back()->components.push_back(std::make_unique<PlainTicker>());
    }
    double ours = Time(100, [&] {
        for (int i = 0; i < 100; ++i) DestroyNow(original->Copy());
        Frame::Step(0);
    });
    Print("copy of 20", 100, ours, Time(100, [&] {
              for (int i = 0; i < 100; ++i) sink = int(plain.Copy()->children.size());
          }));
    DestroyNow(original);
}

}  // namespace

int main() {
    RegisterEngineClasses();
    Classes::Add<Ticker, Component>();
    Classes::Add<Sleeper, Component>();
    for (int count : {10'000, 100'000}) Components(count);
    for (int count : {1000, 10000, 100000}) Routines(count);
    Copies();
    Scenes::Clear();
}
