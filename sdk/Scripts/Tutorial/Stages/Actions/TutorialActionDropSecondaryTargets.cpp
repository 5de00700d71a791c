#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionDropSecondaryTargets.h"

void TutorialActionDropSecondaryTargets::Begin() {
    EntityList& targets = Owner->Targets();
    if (targets.size() > 1) targets.resize(1);
    TargetsChanged();
    Complete();
}
