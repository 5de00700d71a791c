#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/ITouristTarget.h"

class Sprite;
class SpriteSetter;

// A holiday visitor. He claims a place, asks for something there, celebrates when he gets it and walks off;
// after a while he is back. TouristSpawner says how often he asks and how long he waits.
class EntityTourist : public EntityNPC {
public:
    // Who has claimed the place, or none.
    static EntityTourist* GetTourist(const ITouristTarget* place);

    // Wishes that have ended, one way or another, since he came.
    int QuestsComplete = 0;
    int QuestsMax() const;
    // Seconds until his next wish, or until he comes back.
    int WaitTime() const;

    // Looks for a free place and asks for something there.
    void TakeQuest(bool sendTo);
    // Without a place he tries again later.
    void SendTo(ITouristTarget* target, bool sendTo);
    // For good.
    void Leave();
    // On the sign that he carries. None puts it away.
    void SetFeedingImage(const Sprite* icon);

    bool TryCompleteQuest() override;
    bool TryRejectQuest() override;
    bool CancelQuest() override;
    bool TrySendToQuest(bool instant) override;

    void Start() override;
    EntityState OnStateChanged(EntityState newState) override;
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void CompleteQuest() override;
    void OnStop(Unit* stopped) override;
    void StartMoving() override;
    void StopMoving() override;

private:
    // None while he wants nothing.
    const ItemData* WantedItem() const;
    void ShowWish();
    bool Claim(ITouristTarget* target, const ItemData* preferedItem);
    void FreeCurrentTarget();
    void OnTaskChanged();
    // His place has been moved.
    void FollowTarget(bool&);

    void StartTimer();
    Routine doTimer();
    void CountQuest();
    // Celebrates in the place, if there is one, and goes his way.
    void GoOn(ITouristTarget* place);
    Routine WalkAround(Ref<ITouristTarget> place);
    void WalkTo(const Vector3& point);
    void Stroll();

    Ref<ITouristTarget> currentTarget;
    // On the game's clock: when he asks again or comes back. 0 is none.
    std::int64_t nextTimer = 0;
    RoutineHandle timer;
    RoutineHandle onStopResume;
    RoutineHandle animRoutine;
    Ref<SpriteSetter> setter;
};
