#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirateZone.h"

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityPirate.h"

bool EntityPirateZone::CanGetTask(EntityNPC* visitor) {
    return dynamic_cast<EntityPirate*>(visitor) != nullptr;
}
