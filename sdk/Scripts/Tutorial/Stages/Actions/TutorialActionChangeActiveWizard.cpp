#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionChangeActiveWizard.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionChangeActiveWizard::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("active", active);
}

void TutorialActionChangeActiveWizard::Begin() {
    Pending("EntityTraderView::SetIdle");
    Complete();
}
