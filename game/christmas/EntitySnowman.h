#pragma once

#include <vector>

#include "game/christmas/EntityFestiveCitizen.h"

// Built of what Santa is given, while its state is UPGRADE. Once it is finished it has wishes of its own.
class EntitySnowman : public EntityFestiveCitizen {
public:
    // The ids of what it is made of so far, each once.
    std::vector<int> ItemsAcquired;
    Event<const ItemList&> OnItemAcquired;

    void Init() override;
    void OnViewEnable() override;
    void OnAfterStateChanged(EntityState newState) override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    bool CanTakeQuest() const override;

private:
    bool IsBuilding() const { return CurrentEntityState() == EntityState::UPGRADE; }
    bool OnTap();
    void SendToSanta();
    void Sold(EntityNPC* character, SharedQuest wish);
};
