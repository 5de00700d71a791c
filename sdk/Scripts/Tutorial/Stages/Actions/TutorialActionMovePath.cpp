#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMovePath.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionMovePath::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("FirstTargetOnly", FirstTargetOnly)("WaitForComplete", WaitForComplete);
}

void TutorialActionMovePath::Begin() {
    Pending("BezierPath");
    Complete();
}
