#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"

class Unit;

// An animal that walks about and makes its product several times after each feeding.
class EntityMovingProducer : public EntityProducer {
public:
    Ref<::Unit> Unit;
    // Of one feeding.
    int ChargesMax = 20;
    // What it wants to eat.
    SharedItem Request;

    int Charges() const { return charges; }
    void SetCharges(int value);
    bool IsHungry() const { return charges <= 0 && !IsReady() && !IsWorking(); }
    void UpdateFocus();
    void StartMove();
    // Collects everything; an untouched tap goes on to the feeding.
    bool OnTap(bool isOwnTown) { return isOwnTown && TryCollect(nullptr); }

    using EntityProducer::StartJob;
    bool StartJob(const Recipe& recipe) override;
    // Feeds it when it eats the item.
    bool StartJob(const ItemData* item) override;
    bool StartPaidJob(const Recipe& recipe) override;

    void Init() override;
    void Start() override;
    void OnBuilt() override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

private:
    void Resize(float size);
    // A feeding that is paid.
    void DoStartJob(const Recipe& recipe);
    // Out from under a building that was put there.
    void MakeWay(MapObject*);
    void OnAnyReady(EntityProducer* producer);
    void OnAnyCollect(EntityProducer* producer);
    void OnPlayerLoaded(::Player* player, bool firstLoad);

    int charges = 0;
};
