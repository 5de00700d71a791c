#pragma once

#include "sdk/Scripts/Entities/Behaviours/Stations/EntityStation.h"

class Camelcade;

// The station of the caravan, whose camels carry the goods away and the pay home.
class EntityCamelcadeStation : public EntityStation {
public:
    // The caravan is home.
    Event<> OnAvailable;
    Event<> OnSend;
    Event<> OnRewardsTaken;

    // Voyages.
    int sendCount = 0;
    // The present batch came with the repair.
    bool isFirst = false;
    // None while nothing is shown.
    Ref<::Camelcade> Camelcade;

    void Start() override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    bool IsAvailable() const;
    bool OnSelect(bool isOwnTown);

    void Generate(bool forced);
    // False when nothing was paid.
    bool TakeRewards();
    // A carriage took what its request asks for.
    void OnComplete(const SharedRequest& request);
    bool TrySend();
    bool SendTrain();
    bool SpeedUp() override;
    // Brings the caravan home with a new batch. What the present one owes is paid first.
    void ForceSummon();

    int Cooldown() const override;
    std::string GetTitleTag() const override { return "camelcade"; }
    std::string GetArriveTag() const override { return "camel_back_time"; }
    std::string GetButtonTag() const override { return "get_back_camel"; }

protected:
    PushNotifications::Message Reminder() const override {
        return {.Key = "train", .MessageTag = "NOTIF_TRAIN"};
    }
    Vehicle* Carrier() const override;
    void SummonCarrier() override;
    void CountVoyage() override { ++sendCount; }

private:
    void EntityRepaired_OnFinalClick();
    void InitCamelcade();
    void OnCamelcadeReturn();
    void CamelcadeReturn();
    void ShowState(bool isAway);
    Routine LoadCarriages();

    RoutineHandle loadBCamelsRoutine;
};
