#pragma once

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTradeZone.h"

// Where the pirate strolls; visitors ask for nothing there.
class EntityPirateZone : public EntityTradeZone {
public:
    bool CanGetTask(EntityNPC* visitor) override;
};
