#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGoTo.h"

#include "engine/base/Fields.h"

void TutorialActionGoTo::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Target", Target);
}

void TutorialActionGoTo::Begin() {
    if (Target && Target->Owner) Target->Owner->StateChange(Target);
    // The jump has ended this stage, unless it led nowhere or into another lesson.
    if (IsPlaying()) Complete();
}
