#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionClearTarget.h"

#include "engine/base/Fields.h"

void TutorialActionClearTarget::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("ClearEntities", ClearEntities)("ClearUIs", ClearUIs);
}

void TutorialActionClearTarget::Begin() {
    if (ClearEntities) Owner->Targets().clear();
    if (ClearUIs) Owner->UITargets().clear();
    TargetsChanged();
    Complete();
}
