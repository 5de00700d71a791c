#include "game/christmas/EntityFestiveCitizen.h"

#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/User/Player.h"

void EntityFestiveCitizen::Init() {
    EntityCitizen::Init();
    IsTemporary = false;
}

void EntityFestiveCitizen::Destroy(bool isClearing, bool removeViewObject) {
    // Its wish is cancelled, and nobody could fulfil the next.
    isLeaving = true;
    EntityCitizen::Destroy(isClearing, removeViewObject);
}

bool EntityFestiveCitizen::CanTakeQuest() const {
    return !isLeaving && !Quest && GetPlayer()->IsCurrent() && MainGenerator() &&
           GetPlayer()->Tasks->GotPremade(MainGenerator());
}

void EntityFestiveCitizen::CompleteQuest() {
    EntityCitizen::CompleteQuest();
    TakeQuest();
}

void EntityFestiveCitizen::OnStop(Unit* stopped) {
    if (stopped && stopped->IsMoving) return;
    EntityNPC::OnStop(stopped);
    SetTarget(nullptr);
    StandAndWait();
}
