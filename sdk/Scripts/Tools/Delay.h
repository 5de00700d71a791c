#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Calls that are made later. Call is the only door from other threads into the game.
class Delay : public Component {
public:
    using Action = std::function<void()>;

    enum class Priority {
        Minimum = -3,
        VeryLow = -2,
        Low = -1,
        Normal = 0,
        High = 1,
        VeryHigh = 2,
        Maximum = 3
    };

    // Something that must hold before a queued action runs. It tells the queue when that may have changed.
    class Condition {
    public:
        virtual ~Condition() = default;
        virtual bool IsValid() const = 0;
        virtual void Subscribe() = 0;
        virtual void Unsubscribe() = 0;

    protected:
        static void CallConditionModified();
    };
    using Conditions = std::vector<std::shared_ptr<Condition>>;

    // The one that woke last.
    static Ref<Delay> Queue();

    // From any thread: the main thread runs it in the next frame, newest first.
    static void Call(Action action);
    // After seconds of game time. The caller may be gone by then.
    static void CallIn(Action action, float seconds);
    static RoutineHandle Coroutine(Routine routine);

    // Runs when all conditions hold, high priorities first. An owner has at most one waiting action.
    void CallInQueue(const Object* owner, Action action, Conditions conditions = {},
                     Priority priority = Priority::Normal);
    void CallInQueue(Action action, Conditions conditions = {}, Priority priority = Priority::Normal) {
        CallInQueue(nullptr, std::move(action), std::move(conditions), priority);
    }
    void CallInQueue(const Object* owner, Action action, Priority priority) {
        CallInQueue(owner, std::move(action), {}, priority);
    }
    void CallInQueue(Action action, Priority priority) {
        CallInQueue(nullptr, std::move(action), {}, priority);
    }
    bool IsWaitingForCall() const;
    bool IsEmpty() const { return queue.empty(); }
    bool IsQueued(const Object* owner) const;
    bool RemoveFromQueue(const Object* owner);
    bool RemoveFromQueue(int index);
    static bool CheckQueueValid(const Conditions& conditions);
    void CheckQueue();

    void OnWake() override;
    void Update() override;

    static void InitStatics();

private:
    struct QueueElem {
        ObjectHandle Owner;
        Conditions conditions;
        Action Act;
        Priority priority;
    };

    Routine CheckRoutine();
    void RunQueue();
    static Routine WaitAndCall(Action action, float seconds);

    std::vector<QueueElem> queue;
    std::map<std::shared_ptr<Condition>, int> conditionUsages;
    RoutineHandle checkerRoutine;
    // Something changed since the running check began.
    bool isCheckWanted = false;
};
