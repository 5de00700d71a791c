#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionWait.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void TutorialActionWait::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Seconds", Seconds);
}

std::string TutorialActionWait::Autoname() const {
    return TutorialAction::Autoname() + " for " + FormatNumber(Seconds) + " seconds";
}

void TutorialActionWait::Begin() {
    Extensions::CallTimeout(
        this, [this] { Complete(); }, Seconds);
}

void TutorialActionWait::End() {
    StopRoutines(this);
}
