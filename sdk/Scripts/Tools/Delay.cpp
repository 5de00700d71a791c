/*
 * Runs actions later, by two paths. Call puts an action into a shared list under a lock and Update
 * empties that list; CallIn waits in a coroutine first and then posts the same way. CallInQueue
 * instead keeps actions sorted by priority until their conditions hold, and a checker routine goes
 * through them shortly after an addition or a reported change of a condition.
 */
#include "sdk/Scripts/Tools/Delay.h"

#include <algorithm>
#include <atomic>
#include <mutex>

#include "engine/base/Static.h"
#include "engine/scene/Hooks.h"

namespace {

Instance<Delay> instance;
// Never destroyed, for what goes with the program may still post.
std::vector<Delay::Action>& calls = *new std::vector<Delay::Action>;
// Written only while the lock is held; Update reads it without the lock, so a frame with no posts
// costs no locking.
std::atomic<bool> gotCalls = false;
std::mutex callsLock;

ObjectHandle HandleOf(const Object* owner) {
    return owner ? owner->Handle() : ObjectHandle();
}

}  // namespace

Ref<Delay> Delay::Queue() {
    return instance;
}

void Delay::OnWake() {
    instance.TakeLatest(this);
}

void Delay::Call(Action action) {
    std::lock_guard guard(callsLock);
    calls.push_back(std::move(action));
    gotCalls = true;
}

// What the actions post waits for the next frame. One that fails is gone all the same.
void Delay::Update() {
    if (!gotCalls) return;
    std::vector<Action> due;
    {
        std::lock_guard guard(callsLock);
        // Only the swap happens under the lock. The actions run after its release, because one
        // that uses Call would otherwise lock the same mutex twice.
        due.swap(calls);
        gotCalls = false;
    }
    while (!due.empty()) {
        // Takes from the back, so the latest post runs first: A, B, C run as C, B, A.
        Action action = std::move(due.back());
        due.pop_back();
        Hooks::Guard("A posted call", this, action);
    }
}

Routine Delay::WaitAndCall(Action action, float seconds) {
    co_await Seconds(seconds);
    if (action) Call(std::move(action));
}

void Delay::CallIn(Action action, float seconds) {
    Coroutine(WaitAndCall(std::move(action), seconds));
}
RoutineHandle Delay::Coroutine(Routine routine) {
    return StartRoutine(&*instance, std::move(routine));
}

// ---- Actions that wait for conditions ----

void Delay::Condition::CallConditionModified() {
    if (instance) instance->CheckQueue();
}

void Delay::CallInQueue(const Object* owner, Action action, Conditions conditions, Priority priority) {
    // An owner has at most one action in the queue, the newest; actions without an owner pile up
    // freely.
    if (owner) RemoveFromQueue(owner);
    // The place before the first element of lower priority, so equal priorities keep their order
    // of arrival.
    auto place = std::find_if(queue.begin(), queue.end(),
                              [priority](const QueueElem& element) { return element.priority < priority; });
    queue.insert(place, {HandleOf(owner), conditions, std::move(action), priority});
    for (std::size_t i = conditions.size(); i-- > 0;) {
        // Counts the uses of a condition across the queue: the first subscribes it, and
        // RemoveFromQueue unsubscribes it with the last.
        if (++conditionUsages[conditions[i]] == 1) conditions[i]->Subscribe();
    }
    CheckQueue();
}

bool Delay::IsWaitingForCall() const {
    return std::any_of(queue.begin(), queue.end(),
                       [](const QueueElem& element) { return !CheckQueueValid(element.conditions); });
}

bool Delay::IsQueued(const Object* owner) const {
    return std::any_of(queue.begin(), queue.end(),
                       [owner](const QueueElem& element) { return element.Owner == HandleOf(owner); });
}

bool Delay::RemoveFromQueue(const Object* owner) {
    for (std::size_t i = 0; i < queue.size(); ++i) {
        if (queue[i].Owner == HandleOf(owner)) return RemoveFromQueue(int(i));
    }
    return false;
}

bool Delay::RemoveFromQueue(int index) {
    if (index < 0 || index >= int(queue.size())) return false;
    // Moved out before the erase destroys the element, since the counts are still to be lowered.
    Conditions released = std::move(queue[std::size_t(index)].conditions);
    queue.erase(queue.begin() + index);
    for (const std::shared_ptr<Condition>& condition : released) {
        auto usage = conditionUsages.find(condition);
        if (usage == conditionUsages.end() || --usage->second > 0) continue;
        conditionUsages.erase(usage);
        condition->Unsubscribe();
    }
    return true;
}

bool Delay::CheckQueueValid(const Conditions& conditions) {
    // True for an empty list, so an action without conditions is due at the next pass.
    return std::all_of(conditions.begin(), conditions.end(),
                       [](const std::shared_ptr<Condition>& condition) { return condition->IsValid(); });
}

void Delay::CheckQueue() {
    isCheckWanted = true;
    if (!checkerRoutine.IsRunning()) checkerRoutine = StartRoutine(this, CheckRoutine());
}

Routine Delay::CheckRoutine() {
    do {
        co_await Seconds(0.05);
        // Cleared before the pass, not after it, so that a request made by an action during the
        // pass survives and brings another round.
        isCheckWanted = false;
        RunQueue();
        // An action may have queued others in front, or opened the way for some that were passed already.
    } while (isCheckWanted);
}

void Delay::RunQueue() {
    for (int i = 0; i < int(queue.size());) {
        if (!CheckQueueValid(queue[std::size_t(i)].conditions)) {
            ++i;
            continue;
        }
        // Taken out and removed before it runs, so the action may queue its owner again without
        // touching its own old element. The index stays, because the removal moves the next
        // element to it.
        Action action = std::move(queue[std::size_t(i)].Act);
        RemoveFromQueue(i);
        if (action) Hooks::Guard("A queued call", this, action);
    }
}

void Delay::InitStatics() {
    // Destroyed after the lock is open again, for what the actions hold may post once more.
    std::vector<Action> dropped;
    std::lock_guard guard(callsLock);
    dropped.swap(calls);
    gotCalls = false;
}
