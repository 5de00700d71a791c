#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Quests/QuestInfo.h"
#include "sdk/Scripts/Tools/Expression.h"

class ComponentMapObjectData;
class EntityRepairable;
class TaskData;
class Vehicle;

// A board with orders on it. It may belong to a building, its station, and works once that one is repaired.
// It may have a carrier, a vehicle in its view, which takes the goods away.
class EntityBoard : public EntityBase {
public:
    Event<EntityBoard*, SharedQuest> OnQuestComplete;
    Event<EntityBoard*, SharedQuest> OnQuestRejected;
    Event<EntityBoard*> OnGenerateTasks;
    Event<> OnUnlocked;
    // The carrier is back.
    Event<> OnAvailable;
    Event<> OnBeforeCollectReward;
    Event<> OnBeforeRemoveItems;
    // Whether the rewards went into the storage.
    Event<bool> OnCollectReward;

    int RequiredLevel = 1;
    // Seconds that the place of a rejected order stays empty, from the player's level.
    Expression questRejectWait{"60 * L"};
    // The id of the building that it belongs to.
    RowId<::EntityData> station;
    // The id of the row that makes its orders.
    RowId<TaskData> taskGenerator;
    // The carrier brings the rewards, instead of the player getting them at once.
    bool DoPendRewards = false;
    // Orders come from givers with the numbers from 1 to this.
    int giverCount = 0;

    // A place may be empty. The time of an order is when its place gets a new one; 0 or less is an open
    // order.
    std::vector<SharedQuest> Tasks;
    ItemList Rewards;
    // None while the board isn't seen.
    Ref<::Vehicle> Vehicle;

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    void Start() override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    // How many places it has.
    virtual int TaskCount() const;

    EntityRepairable* Station() const;
    const TaskData* TaskGenerator() const;
    bool IsUnlocked() const;
    // The carrier is at home, if there is one.
    bool IsAvailable() const;
    int RejectTime() const;
    // Gives empty places an order; overriding, the others too, unless their order can't be skipped.
    void GenerateTasks(bool overrideExisting);
    void TryCompleteQuest(const SharedQuest& order);
    // False for an order that can't be skipped.
    bool TryRejectQuest(const SharedQuest& order);
    // Asks for gems to have a new order now.
    void SpeedUp(const SharedQuest& order);
    // Rewards wait, and the carrier is there with them.
    bool GotRewards() const { return !Rewards.empty() && IsAvailable(); }
    // False when there are none or they don't fit into the storage.
    bool TakeRewards();
    // Also before the board is seen.
    void ForceSummon();

protected:
    // The first answer to a tap; true takes it.
    virtual bool Clicked(bool isCurrent);

private:
    void OwnerRepaired();
    void OnClickOwner(bool isCurrent);
    void OnLvlUP(Player* player);
    void CallAvailable() { OnAvailable(); }
    bool IsStationReady() const;
    SceneObject* Carrier() const;
    // On the board, and not rejected.
    bool IsOpen(const SharedQuest& order) const;
    SharedQuest NewOrder();
    std::uint8_t FreeGiver() const;
    void Complete(const SharedQuest& order);
    void Remove(const SharedQuest& order);
    // Answers whether there is an empty place now.
    bool RemoveOutdated();
    void StartWaiter();
    Routine WaitForOrders();

    mutable Ref<EntityRepairable> _station;
    Ref<ComponentMapObjectData> map;
    RoutineHandle waiter;
};
