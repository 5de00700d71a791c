#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitSpeed.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionUnitSpeed::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Speed", Speed);
}

void TutorialActionUnitSpeed::Begin() {
    Pending("TownUnit::speed");
    Complete();
}
