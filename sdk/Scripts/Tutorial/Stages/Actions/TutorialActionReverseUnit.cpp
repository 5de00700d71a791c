#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionReverseUnit.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionReverseUnit::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsReversed", IsReversed);
}

void TutorialActionReverseUnit::Begin() {
    Pending("UnitAppearance::Reverted");
    Complete();
}
