#pragma once

#include <coroutine>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Memory.h"
#include "engine/base/Ref.h"

class Component;
struct RoutineState;

// Says which started routine is meant; harmless after it ended. `co_await handle` goes on in the frame in
// which the routine ends or fails, at once if it has, and never if it was stopped.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(RoutineState* state);
    RoutineHandle(const RoutineHandle& other) : RoutineHandle(other.state) {}
    RoutineHandle(RoutineHandle&& other) noexcept : state(std::exchange(other.state, nullptr)) {}
    RoutineHandle& operator=(RoutineHandle other) {
        std::swap(state, other.state);
        return *this;
    }
    ~RoutineHandle();

    // False when nothing was started.
    explicit operator bool() const { return state != nullptr; }
    bool IsRunning() const;
    void Stop();

private:
    friend class RoutineControl;
    RoutineState* state = nullptr;
};

// A method or function that waits. Take parameters by value, never make one from a capturing lambda, and
// start it with StartRoutine, or wait for it inside another with co_await; one that is awaited stops with the
// one that waits.
class [[nodiscard]] Routine {
public:
    struct promise_type;

    explicit Routine(RoutineState* state) : state(state) {}
    Routine(Routine&& other) noexcept : state(std::exchange(other.state, nullptr)) {}
    ~Routine();

private:
    friend class RoutineControl;
    friend RoutineHandle StartRoutine(Component* owner, Routine routine, std::string_view name);
    RoutineState* state;
};

// Runs the first stretch at once. The routine ends silently when the owner's object is deactivated or
// destroyed, or when the object whose method it is dies. On an inactive or missing owner nothing starts and
// the handle is empty.
RoutineHandle StartRoutine(Component* owner, Routine routine, std::string_view name = {});
// All that this component started under the name.
void StopRoutines(Component* owner, std::string_view name);
void StopRoutines(Component* owner);

using RoutineFrame = std::coroutine_handle<Routine::promise_type>;

struct WaitBase {
    bool await_ready() const { return false; }
    void await_resume() const {}
};
struct NextFrame : WaitBase {
    inline void await_suspend(RoutineFrame caller);
};
// Scaled game time; zero or less means the next frame.
struct Seconds : WaitBase {
    explicit Seconds(double seconds) : seconds(seconds) {}
    double seconds;
    void await_suspend(RoutineFrame caller);
};
struct EndOfFrame : WaitBase {
    void await_suspend(RoutineFrame caller);
};
struct NextPhysicsStep : WaitBase {
    void await_suspend(RoutineFrame caller);
};
struct WaitForRoutine : WaitBase {
    WaitForRoutine(RoutineState* state, bool isNested) : state(state), isNested(isNested) {}
    RoutineState* state;
    bool isNested;
    // False when the other has ended, so that the caller goes on at once.
    bool await_suspend(RoutineFrame caller);
};

// Every waiting routine of the game; the frame calls these.
class RoutineControl {
public:
    // Who waits now is due in this frame, who begins to wait later in the next one.
    static void BeginFrame();
    static void RunDue();
    static void RunPhysicsStep();
    static void RunEndOfFrame();
    // Forgets all that wait, for tests that begin a fresh world.
    static void Clear();

    static RoutineState* StateOf(const Routine& routine) { return routine.state; }
    static RoutineState* StateOf(const RoutineHandle& handle) { return handle.state; }

private:
    friend class Routine;
    friend class RoutineHandle;
    friend struct WaitForRoutine;
    friend RoutineHandle StartRoutine(Component*, Routine, std::string_view);

    static void Release(RoutineState* state);
    static void Enter(RoutineState* state, Component* owner);
    static void Leave(RoutineState* state);
    // True when it wants its next step in the next frame.
    static bool Step(RoutineState* state);
    static void Resume(RoutineState* state);
    static void End(RoutineState* state);
    static void Stop(RoutineState* state);
    static void DestroyFrame(RoutineState* state);
    static void RunQueue(std::vector<RoutineState*>& queue);
};

// What a routine tells its controller without a call: most of them wait a frame, again and again.
struct RoutineWish {
    bool isNextFrame = false;
};

struct Routine::promise_type {
    promise_type() { Begin({}); }
    // A method's first argument is its object, which the routine must not outlive.
    template <class First, class... Args>
    promise_type(First& first, Args&...) {
        if constexpr (std::is_base_of_v<Object, std::remove_const_t<First>>) {
            Begin(first.Handle());
        } else {
            Begin({});
        }
    }

    RoutineState* state;
    RoutineWish* wish;

    Routine get_return_object() { return Routine(state); }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void();
    void unhandled_exception();

    template <class Awaiter>
    requires std::is_base_of_v<WaitBase, std::remove_cvref_t<Awaiter>> Awaiter &&
        await_transform(Awaiter&& awaiter) {
        return static_cast<Awaiter&&>(awaiter);
    }
    WaitForRoutine await_transform(const Routine& routine) {
        return {RoutineControl::StateOf(routine), true};
    }
    WaitForRoutine await_transform(const RoutineHandle& handle) {
        return {RoutineControl::StateOf(handle), false};
    }

    static void* operator new(std::size_t size) { return PoolAllocate(size); }
    static void operator delete(void* memory, std::size_t size) { PoolFree(memory, size); }

private:
    void Begin(ObjectHandle self);
};

inline void NextFrame::await_suspend(RoutineFrame caller) {
    caller.promise().wish->isNextFrame = true;
}
