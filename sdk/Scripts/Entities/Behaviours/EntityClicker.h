#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"

class ComponentMapObjectData;

// Pays a small reward when it is tapped, as often as the clicker manager makes it active.
class EntityClicker : public EntityGarbage {
public:
    // The manager leaves others alone.
    bool IsAvailable = false;
    Ref<ComponentMapObjectData> map;

    bool IsActive() const { return isActive; }
    void SetIsActive(bool value);
    // An active one always takes the tap.
    bool OnTap(bool isOwnTown);

    void Init() override;
    EntityState OnStateChanged(EntityState newState) override;
    void OnViewEnable() override {}
    // The manager chooses anew after each load.
    JsonObject Serialize() override { return nullptr; }

private:
    bool isActive = false;
};
