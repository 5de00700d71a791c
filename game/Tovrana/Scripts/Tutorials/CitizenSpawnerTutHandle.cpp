#include "game/Tovrana/Scripts/Tutorials/CitizenSpawnerTutHandle.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Units/CitizenSpawner.h"

void CitizenSpawnerTutHandle::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsEnabled", IsEnabled);
}

void CitizenSpawnerTutHandle::Begin() {
    if (CitizenSpawner::Instance) CitizenSpawner::Instance->SetMobsEnabled(IsEnabled);
    Complete();
}
