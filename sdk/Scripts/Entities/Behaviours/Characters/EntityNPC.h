#pragma once

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class ComponentMapObjectData;
class TownUnit;
class Unit;

// Somebody who walks about and asks for goods. When it takes a wish, and where it goes, is up to derived
// classes.
class EntityNPC : public EntityBase {
public:
    inline static Static<Event<EntityNPC*>> OnNPCCreate;
    inline static Static<Event<EntityNPC*>> OnNPCDestroy;
    inline static Static<Event<EntityNPC*, SharedQuest>> OnGlobalSold;
    inline static Static<Event<EntityNPC*, SharedQuest>> OnGlobalRejected;
    inline static Static<Event<EntityNPC*>> OnGlobalArrived;
    // Its wish is to be seen; the flag lets it vanish again by itself.
    inline static Static<Event<EntityNPC*, SharedQuest, bool>> OnQuestRemind;
    Event<EntityNPC*, SharedQuest> OnSold;
    Event<EntityNPC*, SharedQuest> OnRejected;
    Event<EntityNPC*> OnArrived;

    const SharedQuest& CurrentQuest() const { return Quest; }
    virtual bool IsWaitingForQuest() const { return Quest && !isMoving; }
    // The goods have been paid: the wish is done and its reward comes.
    virtual bool TryCompleteQuest();
    // False when the wish can't be refused.
    virtual bool TryRejectQuest();
    virtual bool CancelQuest();
    virtual bool TrySendToQuest(bool) { return false; }

    // While the player talks to it.
    void Pause();
    void Unpause(bool startMoving);
    void MoveStart() { StartMoving(); }
    void MoveStop() { StopMoving(); }

    void Init() override;
    void Destroy(bool isClearing, bool removeViewObject) override;
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override;
    void ViewObjectDestructor() override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    virtual bool CheckComplete();
    virtual void TakeReward();
    virtual DisplayType GetRewardVisibility(const QuestReward& reward) const;
    virtual void CompleteQuest();
    virtual void OnStop(Unit* stopped);
    virtual void StartMoving();
    virtual void StopMoving();
    // Whoever is stopped hasn't arrived.
    void Halt();

    SharedQuest Quest;
    // None while nothing is shown: the next one may have its look.
    Ref<TownUnit> unit;
    // To where its wish is fulfilled.
    bool isMoving = false;
    Ref<ComponentMapObjectData> map;
};
