#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetWeak.h"

#include "engine/base/Fields.h"

void TutorialActionSetWeak::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsWeak", IsWeak);
}

void TutorialActionSetWeak::Begin() {
    Owner->SetIsWeak(IsWeak);
    Complete();
}
