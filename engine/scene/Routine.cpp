#include "engine/scene/Routine.h"

#include <algorithm>
#include <map>
#include <memory>
#include <string>

#include "engine/base/LogWatch.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"

namespace {

// By owner and name, the latest last.
using NamedRoutines = std::multimap<std::pair<const Component*, std::string>, RoutineState*>;
NamedRoutines named;

}  // namespace

// Outlives the routine's frame as long as somebody refers to it.
struct RoutineState : RoutineWish {
    std::coroutine_handle<> frame;
    ObjectHandle self;
    Component* owner = nullptr;  // the routines of a component end before it does
    RoutineState* previous = nullptr;
    RoutineState* next = nullptr;
    int references = 0;
    // InStep while it runs; Finished between its last line and its end.
    enum : char { Ready, InStep, Finished, Ended, Stopped } status = Ready;
    // What few routines need lies apart, so that the others are small.
    struct Extra {
        std::vector<RoutineHandle> waiting;
        NamedRoutines::iterator place = named.end();
    };
    std::unique_ptr<Extra> extra;
    Extra& GetExtra() {
        if (!extra) extra = std::make_unique<Extra>();
        return *extra;
    }

    static void* operator new(std::size_t size) { return PoolAllocate(size); }
    static void operator delete(void* memory, std::size_t size) { PoolFree(memory, size); }
};

namespace {

struct Timer {
    double time;
    std::int64_t order;
    RoutineHandle routine;
    // A heap keeps its largest in front, and the earliest must be there.
    bool operator<(const Timer& other) const {
        return time != other.time ? time > other.time : order > other.order;
    }
};

struct Queues {
    // Each entry holds one reference.
    std::vector<RoutineState*> nextFrame, due, endOfFrame, physicsStep, spare;
    std::vector<Timer> timers;
    std::int64_t order = 0;
};

Queues queues;

void Enqueue(std::vector<RoutineState*>& queue, RoutineState* state) {
    ++state->references;
    queue.push_back(state);
}

}  // namespace

// ---- Control ----

void RoutineControl::Release(RoutineState* state) {
    if (--state->references == 0) delete state;
}

void RoutineControl::Enter(RoutineState* state, Component* owner) {
    state->owner = owner;
    // Who dies with the owner needs no look at its own object.
    if (state->self == owner->Handle()) state->self = {};
    state->next = owner->routines;
    if (state->next) state->next->previous = state;
    owner->routines = state;
    ++state->references;
}

void RoutineControl::Leave(RoutineState* state) {
    if (!state->owner) return;
    (state->previous ? state->previous->next : state->owner->routines) = state->next;
    if (state->next) state->next->previous = state->previous;
    state->previous = state->next = nullptr;
    if (state->extra && state->extra->place != named.end()) {
        named.erase(std::exchange(state->extra->place, named.end()));
    }
    state->owner = nullptr;
    Release(state);
}

void RoutineControl::DestroyFrame(RoutineState* state) {
    if (auto frame = std::exchange(state->frame, nullptr)) frame.destroy();
}

void RoutineControl::Stop(RoutineState* state) {
    if (state->status >= RoutineState::Ended) return;
    RoutineHandle hold(state);
    // Inside its own step the frame is still in use; Resume takes it away after the step.
    bool isInUse = state->status != RoutineState::Ready;
    state->status = RoutineState::Stopped;
    if (state->extra) state->extra->waiting.clear();
    Leave(state);
    if (!isInUse) DestroyFrame(state);
}

// The caller holds a reference.
bool RoutineControl::Step(RoutineState* state) {
    if (state->status != RoutineState::Ready) return false;
    if (state->self.slot != 0 && !state->self.IsAlive()) {
        Stop(state);
        return false;
    }
    state->status = RoutineState::InStep;
    state->isNextFrame = false;
    state->frame.resume();
    if (state->status == RoutineState::InStep) {
        state->status = RoutineState::Ready;
        return state->isNextFrame;
    }
    if (state->status == RoutineState::Finished) {
        End(state);
    } else {
        DestroyFrame(state);
    }
    return false;
}

void RoutineControl::Resume(RoutineState* state) {
    if (Step(state)) Enqueue(queues.nextFrame, state);
}

void RoutineControl::End(RoutineState* state) {
    state->status = RoutineState::Ended;
    std::vector<RoutineHandle> waiting;
    if (state->extra) waiting.swap(state->extra->waiting);
    Leave(state);
    DestroyFrame(state);
    for (RoutineHandle& waiter : waiting) Resume(waiter.state);
}

// Those that begin to wait while the others run belong to the next round.
void RoutineControl::RunQueue(std::vector<RoutineState*>& queue) {
    if (queue.empty()) return;
    std::vector<RoutineState*> due = std::move(queue);
    queue = std::move(queues.spare);
    for (std::size_t i = 0; i < due.size(); ++i) {
        // With many of them most of the time would go into waiting for memory.
        if (i + 8 < due.size()) {
            __builtin_prefetch(due[i + 8]);
            __builtin_prefetch(due[i + 4]->frame.address());
        }
        RoutineState* state = due[i];
        // Its entry moves on with it.
        if (Step(state)) {
            queues.nextFrame.push_back(state);
        } else {
            Release(state);
        }
    }
    due.clear();
    queues.spare = std::move(due);
}

void RoutineControl::BeginFrame() {
    queues.due.swap(queues.nextFrame);
}

void RoutineControl::RunDue() {
    std::vector<Timer> due;
    while (!queues.timers.empty() && queues.timers.front().time <= Time::Now()) {
        std::pop_heap(queues.timers.begin(), queues.timers.end());
        due.push_back(std::move(queues.timers.back()));
        queues.timers.pop_back();
    }
    RunQueue(queues.due);
    for (Timer& timer : due) Resume(timer.routine.state);
}

void RoutineControl::RunPhysicsStep() {
    RunQueue(queues.physicsStep);
}
void RoutineControl::RunEndOfFrame() {
    RunQueue(queues.endOfFrame);
}

void RoutineControl::Clear() {
    for (auto* queue : {&queues.nextFrame, &queues.due, &queues.endOfFrame, &queues.physicsStep}) {
        for (RoutineState* state : *queue) Release(state);
        queue->clear();
    }
    queues.timers.clear();
}

// ---- Handles ----

RoutineHandle::RoutineHandle(RoutineState* state) : state(state) {
    if (state) ++state->references;
}

RoutineHandle::~RoutineHandle() {
    if (state) RoutineControl::Release(state);
}

bool RoutineHandle::IsRunning() const {
    return state && state->status < RoutineState::Ended;
}

void RoutineHandle::Stop() {
    if (state) RoutineControl::Stop(state);
}

void Routine::promise_type::Begin(ObjectHandle self) {
    state = new RoutineState;
    wish = state;
    state->frame = std::coroutine_handle<promise_type>::from_promise(*this);
    state->self = self;
    state->references = 1;
}

Routine::~Routine() {
    if (!state) return;
    RoutineControl::Stop(state);
    RoutineControl::Release(state);
}

void Routine::promise_type::return_void() {
    if (state->status == RoutineState::InStep) state->status = RoutineState::Finished;
}

void Routine::promise_type::unhandled_exception() {
    return_void();
    std::string line =
        "Routine of " + (state->owner ? state->owner->DisplayName() : std::string("nobody")) + " failed";
    try {
        throw;
    } catch (const std::exception& error) {
        line += std::string(": ") + error.what();
    } catch (...) {
    }
    Log::Exception(line);
}

RoutineHandle StartRoutine(Component* owner, Routine routine, std::string_view name) {
    if (!owner || !owner->IsAlive() || !owner->GetObject()->IsActiveInScene()) return {};
    RoutineState* state = std::exchange(routine.state, nullptr);
    RoutineHandle handle(state);
    RoutineControl::Release(state);
    RoutineControl::Enter(state, owner);
    if (!name.empty()) state->GetExtra().place = named.emplace(std::pair(owner, name), state);
    RoutineControl::Resume(state);
    return handle;
}

// The latest goes first, as when all are stopped.
void StopRoutines(Component* owner, std::string_view name) {
    auto [first, last] = named.equal_range({owner, std::string(name)});
    std::vector<RoutineHandle> stopped;
    while (last != first) stopped.emplace_back((--last)->second);
    for (RoutineHandle& handle : stopped) handle.Stop();
}
void StopRoutines(Component* owner) {
    std::vector<RoutineHandle> stopped;
    for (RoutineState* state = owner->routines; state; state = state->next) stopped.emplace_back(state);
    for (RoutineHandle& handle : stopped) handle.Stop();
}

// ---- Waits ----

void EndOfFrame::await_suspend(RoutineFrame caller) {
    Enqueue(queues.endOfFrame, caller.promise().state);
}
void NextPhysicsStep::await_suspend(RoutineFrame caller) {
    Enqueue(queues.physicsStep, caller.promise().state);
}

void Seconds::await_suspend(RoutineFrame caller) {
    if (!(seconds > 0)) return NextFrame().await_suspend(caller);
    queues.timers.push_back({Time::Now() + seconds, queues.order++, RoutineHandle(caller.promise().state)});
    std::push_heap(queues.timers.begin(), queues.timers.end());
}

bool WaitForRoutine::await_suspend(RoutineFrame caller) {
    if (!state) return false;
    RoutineHandle callerHandle(caller.promise().state);
    RoutineState* waiter = caller.promise().state;
    if (isNested && waiter->owner) {
        RoutineControl::Enter(state, waiter->owner);
        RoutineControl::Resume(state);
    }
    if (state->status == RoutineState::Ended) return false;
    if (state->status < RoutineState::Ended) state->GetExtra().waiting.push_back(std::move(callerHandle));
    return true;
}
