#pragma once

#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityStation.h"

class DeskShipController;
class FlyingShip;
class QuestData;

// The port. Its ship takes away what the crates on its desk hold, and the player taps it for the pay.
class EntityPort : public EntityStation {
public:
    using Request = StationRequest;

    Event<> OnShipSend;
    Event<> OnShipReturn;
    Event<> OnRewardTaken;
    // The batch after those rewards is there.
    Event<> OnGotReward;

    // How many requests a batch has.
    int BoxCount = 3;
    // The port's story quests. While the third one hasn't begun, nobody may repair the port.
    std::vector<RowId<QuestData>> quests;
    // Who stands at the port.
    Ref<EntityBase> Mob;
    // Voyages of the day, and all.
    int SendCountToday = 0;
    int SendCount = 0;
    // None while nothing is shown.
    Ref<FlyingShip> Ship;
    Ref<DeskShipController> shipController;
    // The pay was taken since the ship came home.
    bool IsCollected = false;

    EntityPort() { UseTent = false; }
    void Fields(FieldVisitor& fields) override;
    void Start() override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    int Level() const;
    bool IsAvailible() const;
    // Unhappy until the port is repaired.
    const ::EntityData* mobData() const;

    // The player taps the port, its ship or a full crate. True when that has led to something.
    bool OnSelect(bool isOwnTown);

    void Generate(bool forced);
    // False when nothing was paid.
    bool TakeRewards();
    // When nothing is left to deliver.
    bool TrySendShip() { return IsAllCompleted() && SendShip(); }
    bool SendShip();
    bool SpeedUp() override;
    // For lessons: fills the crates, and the ship comes. False when none will, as it is home already.
    bool ForceStart();
    void RefreshQuests();
    bool CheckQuests() override;

    int Cooldown() const override;
    std::string GetTitleTag() const override { return "ship_quest"; }
    std::string GetArriveTag() const override { return "ship_back_time"; }
    std::string GetButtonTag() const override { return "get_back_ship"; }

protected:
    PushNotifications::Message Reminder() const override {
        return {.Key = "port", .MessageTag = "NOTIF_PORT"};
    }
    Vehicle* Carrier() const override;
    void SummonCarrier() override;
    void CountVoyage() override;
    void DidRepaired() override { BringDeliveredBatch(); }

private:
    void HurryShip();
    void ShipReturn();
    Routine FollowWithNextBatch();
    void MakeOwedBatch();
    // The ship comes home with the pay for a new batch, as if that had been delivered.
    void BringDeliveredBatch();
    void SaveMob(EntityBase* entity);
    void PlaceMob();
    // Whether it may be seen now.
    bool DisableMob() const;

    // The last batch is paid, or was never made. Until there is a new one none is saved, or the old one would
    // be paid again.
    bool isBatchOwed = false;
};
