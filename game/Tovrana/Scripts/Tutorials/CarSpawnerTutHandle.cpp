#include "game/Tovrana/Scripts/Tutorials/CarSpawnerTutHandle.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Units/CarSpawner.h"

void CarSpawnerTutHandle::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsEnabled", IsEnabled);
}

void CarSpawnerTutHandle::Begin() {
    if (CarSpawner::Instance) CarSpawner::Instance->SetCarsEnabled(IsEnabled);
    Complete();
}
