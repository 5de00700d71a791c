#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMovePath.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "game/Scripts/Town/Vehicles/BezierPath.h"
#include "sdk/Scripts/Units/Unit.h"

void TutorialActionMovePath::Fields(FieldVisitor& fields) {
    TutorialActionUnitWalk::Fields(fields);
    fields("Path", Path);
}

void TutorialActionMovePath::Begin() {
    if (Path) return TutorialActionUnitWalk::Begin();
    Log::Error("Path not specified!");
    Complete();
}

bool TutorialActionMovePath::SendOff(Unit* unit) {
    unit->Move(Path.Get());
    return true;
}
