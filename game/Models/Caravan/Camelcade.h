#pragma once

#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/Game/IClickable.h"

class Carriage;
class EntityCamelcadeStation;

// The caravan, with a carriage for each request of its station.
class Camelcade : public Vehicle, public IEntityView, public IClickable {
public:
    float defaultSpeed = 1;
    // It carries much then, and takes longer.
    float speedUpSpeed = 0.5f;
    bool isSpeedUp = false;
    Ref<EntityCamelcadeStation> Owner;
    std::vector<Ref<Carriage>> Carriages;

    void Fields(FieldVisitor& fields) override;
    void Init(EntityBase* entity, const EntityData* row) override;
    void OnTap() override;

    // Away, where it stays until it is summoned.
    void Send(Handler onReturned = {}) override;
    void Summon(Handler onReturned, bool speedUp);
    void Set(const Nodes& nodes) override;

    // Each takes its request.
    void InitCarriages();
    // Mirrored when the sign is below 0.
    void SetCarriagesScale(float sign);
    void SetCarriegesCollider(bool isEnabled);

protected:
    void PathBegin() override;
    void PathDone() override;
};
