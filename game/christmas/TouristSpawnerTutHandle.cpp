#include "game/christmas/TouristSpawnerTutHandle.h"

#include "sdk/Scripts/Units/TouristSpawner.h"

void TouristSpawnerTutHandle::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsEnabled", IsEnabled);
}

void TouristSpawnerTutHandle::Begin() {
    if (TouristSpawner::Instance) TouristSpawner::Instance->SetMobsEnabled(IsEnabled);
    Complete();
}
