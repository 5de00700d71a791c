#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/StationRequest.h"
#include "sdk/Scripts/Plugins/PushNotifications.h"
#include "sdk/Scripts/Tools/Expression.h"

class TaskData;
class Vehicle;

// What the port and the caravan station share: once repaired, it asks for a batch of goods. When the last one
// is delivered, its carrier takes them away, and brings the pay after a time that grows with the voyages.
class EntityStation : public EntityRepairable,
                      public PushNotifications::ISender,
                      public EntityDatabase::IStation {
public:
    // There is a new batch.
    Event<> OnGenerate;

    // The id of the row that makes its orders.
    RowId<TaskData> requestGenerator = -1;
    // In seconds, from C, the number of voyages.
    Expression cooldown{"min( 60 + C * 60, 18000)"};
    Requests requests;

    void Fields(FieldVisitor& fields) override;
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override;
    void OnViewDisable() override;

    const TaskData* RequestGenerator() const;
    const Requests& GetRequests() const override { return requests; }
    std::int64_t NextArriveTime() const override { return nextArriveTime; }
    std::int64_t SecondsTillArrival() const;
    SceneObject* GetViewObject() const override { return ViewGameObject(); }
    // Also of an empty batch.
    bool IsAllCompleted() const;
    // At least one request is.
    bool HaveCompleteQuests() const;

    std::vector<PushNotifications::Message> PushMessage() override;

protected:
    // Names of the reminder of the carrier's return.
    virtual PushNotifications::Message Reminder() const = 0;
    virtual Vehicle* Carrier() const = 0;
    // The time of a voyage is over.
    virtual void SummonCarrier() = 0;
    // Just before a voyage, whose length may depend on it.
    virtual void CountVoyage() = 0;

    // ---- Batches ----
    void MakeRequests(int count);
    // Nobody needs to bring the first batch: its pay is a present for the repair.
    void DeliverRequests();
    // Another order takes the place of each one that can't be delivered.
    void ReplaceUnfilled();
    // Of all orders, without the experience.
    ItemList Pay() const;
    // Otherwise the player is offered a larger storage.
    bool HasRoomFor(const ItemList& rewards);

    // ---- Voyages ----
    // False while one is under way.
    bool BeginVoyage();
    // Tells who taps the station when the carrier comes, and offers to call it back for gems.
    void ShowVoyage();
    // Whether a tap is for the station itself: while its carrier is away, or home with the pay.
    void SetIsClickable(bool value);
    void WaitForArrival();
    void StopWaiting() { waitRoutine.Stop(); }

    // ---- Saves ----
    JsonArray SerializeRequests() const;
    void DeserializeRequests(const JsonArray& records);
    // Once the voyages are read.
    void DeserializeArrival(const JsonObject& record);

    std::int64_t nextArriveTime = 0;

private:
    SharedRequest MakeRequest();
    Routine RWaitForTime();

    RoutineHandle waitRoutine;
};
