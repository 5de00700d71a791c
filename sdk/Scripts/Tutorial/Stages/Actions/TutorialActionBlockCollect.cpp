#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockCollect.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionBlockCollect::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsBlocked", IsBlocked);
}

void TutorialActionBlockCollect::Begin() {
    Pending("UIFeedAnimal::SpeedUpAllBeforeCollect");
    Complete();
}
