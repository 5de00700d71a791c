#include "game/christmas/EntitySanta.h"

#include "game/christmas/EntitySleds.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

void EntitySanta::OnAfterStateChanged(EntityState newState) {
    if (!ViewObject || IsInitializing()) return;
    if (newState == EntityState::IDLE) {
        MoveStop();
    } else {
        StartMoving();
    }
    if (GetPlayer()->Loaded()) TakeQuest();
}

void EntitySanta::GetTarget(EntityBase*) {
    SetTarget(Controller->GetEntity<EntitySleds>());
}
