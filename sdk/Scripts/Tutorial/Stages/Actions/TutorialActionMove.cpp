#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMove.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionMove::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Target", Target)("AreaSize", AreaSize)("FirstTargetOnly", FirstTargetOnly)("WaitForComplete",
                                                                                       WaitForComplete);
}

void TutorialActionMove::Begin() {
    Pending("Unit::Move");
    Complete();
}
