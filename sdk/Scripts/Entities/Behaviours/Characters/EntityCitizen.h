#pragma once

#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/Tutorial/TutorialActionMoveReactor.h"

class TaskData;

// Somebody of the town, who goes from building to building. A few of them have a wish at a time; when one is
// done, the next comes to somebody else after a while. The others leave with the session, but who has a wish
// is still there after a restart.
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
    // The wish stays over its head, so that it can be told from others. Answers where it is to be found.
    SceneObject* ShowWish();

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
    void OnAfterStateChanged(EntityState newState) override;
    bool IsSaved() const override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    virtual bool CanTakeQuest() const;
    virtual void TakeQuest();
    virtual SharedQuest MakeQuest();
    // Where it goes next.
    virtual EntityBase* GetTarget(EntityBase* previous);
    void TakeReward() override;
    void CompleteQuest() override;
    void OnStop(Unit* stopped) override;
    void StartMoving() override { StartMoving(nullptr); }
    virtual void StartMoving(EntityBase* newTarget);
    // Whether it goes inside where it has come to. Somebody may have stood in the way.
    virtual bool IsAtDoor() const;
    // Says hello in one of its ways. With a wish it stays here until that is fulfilled, without one it goes
    // elsewhere next.
    void StandAndWait();

private:
    static void Reset(::Player*, bool);
    static void HandOutQuests(::Player* player, bool);
    static Routine doTimer();

    void BecomeCustomer();
    void LeaveCustomers();
    void CancelMoving();
    EntityBase* FindWaitingPlace(const std::vector<EntityBase*>& buildings) const;
    Vector3 WaitingPlace() const;
    bool CanStay() const;
    Vector3 GoalAt(EntityBase* building) const;
    void Walk();
    Routine Hello(std::string animation);
    Routine Joy();
    Routine exitBuildingTimer();

    // On the game's clock; 0 is none.
    inline static Static<std::int64_t> nextTimer;
    inline static Static<std::vector<Ref<EntityCitizen>>> CurrentCustomers;
    inline static Static<RoutineHandle> timer;

    Ref<EntityBase> target;
    // It stands where it has come to with its wish.
    bool isWaiting = false;
    std::vector<const TaskData*> generators;
    RoutineHandle pauseRoutine;
    RoutineHandle moveOutTimer;
};
