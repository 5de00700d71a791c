#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMove.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Units/Unit.h"

void TutorialActionMove::Fields(FieldVisitor& fields) {
    TutorialActionUnitWalk::Fields(fields);
    fields("Target", Target)("AreaSize", AreaSize);
}

bool TutorialActionMove::SendOff(Unit* unit) {
    if (AreaSize == Vector2()) return unit->Move(Target);
    unit->MoveAroundGlobal(Target, AreaSize);
    return true;
}
