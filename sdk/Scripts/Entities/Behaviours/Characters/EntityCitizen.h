#pragma once

#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/Tutorial/TutorialActionMoveReactor.h"

class TaskData;

// Somebody of the town, who goes from building to building. A few of them have a wish at a time; when one is
// done, the next comes to somebody else after a while.
class EntityCitizen : public EntityNPC, public TutorialActionMoveReactor {
public:
    static constexpr int MaxCustomers = 6;

    static void InitStatics();
    // Whether people may go there.
    static bool TargetMatch(const EntityBase* entity);
    static void StartTimer();
    static int QuestWaitTime();
    static const std::vector<Ref<EntityCitizen>>& Customers() { return CurrentCustomers; }

    // Instead of what it wished for; none lets it choose anew.
    void GiveQuest(const SharedQuest& quest);
    virtual const TaskData* MainGenerator() const {
        return generators.empty() ? nullptr : generators.front();
    }
    EntityBase* Target() const { return target; }
    // Over its head, so that it can be told from others. Answers where it is to be found.
    SceneObject* ShowWish();

    // They hide those of EntityNPC on purpose: whoever talks to any customer means the others.
    void MoveStart();
    void MoveStop();
    // Stands still for a moment.
    virtual void PlayHello(const std::string& animation);
    void TutorialMoveBegin() override { MoveStop(); }
    void TutorialMoveEnd() override;

    void Init() override;
    void Start() override;
    void Destroy(bool isClearing, bool removeViewObject) override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    void OnAfterStateChanged(EntityState newState) override;

protected:
    virtual bool CanTakeQuest() const;
    virtual void TakeQuest();
    virtual SharedQuest MakeQuest();
    virtual void GetTarget(EntityBase* previous);
    void TakeReward() override;
    void CompleteQuest() override;
    void OnStop(Unit* stopped) override;
    void StartMoving() override { StartMoving(nullptr); }
    virtual void StartMoving(EntityBase* newTarget);
    void SetTarget(EntityBase* value);
    // Says hello in one of its ways.
    void StandAndWait();

private:
    static void OnCreated(EntityBase* entity);
    static void OnDestroyed(EntityBase* entity, bool isClearing);
    static void Reset(::Player*, bool);
    static void HandOutQuests(::Player* player, bool);
    static Routine doTimer();

    void LeaveCustomers();
    void FreeTarget();
    void CancelMoving();
    Vector3 GoalAt(EntityBase* building) const;
    bool IsAtDoor() const;
    Routine Hello(std::string animation);
    Routine Joy();
    Routine exitBuildingTimer();

    // Buildings to which nobody goes at present. One may stand here more than once.
    inline static Static<std::vector<Ref<EntityBase>>> freeTargets;
    // On the game's clock; 0 is none.
    inline static Static<std::int64_t> nextTimer;
    inline static Static<std::vector<Ref<EntityCitizen>>> CurrentCustomers;
    inline static Static<RoutineHandle> timer;

    Ref<EntityBase> target;
    Ref<EntityBase> targetPrevious;
    std::vector<const TaskData*> generators;
    RoutineHandle pauseRoutine;
    RoutineHandle moveOutTimer;
};
