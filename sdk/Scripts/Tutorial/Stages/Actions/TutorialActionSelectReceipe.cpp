#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSelectReceipe.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Examples/Database/ItemData.h"

void TutorialActionSelectReceipe::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Data", Data);
}

void TutorialActionSelectReceipe::Begin() {
    Owner->UITargets().clear();
    Pending("UIFeedBase::GetItemObject");
    TargetsChanged();
    Complete();
}
