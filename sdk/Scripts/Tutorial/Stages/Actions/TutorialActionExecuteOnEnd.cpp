#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionExecuteOnEnd.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"

void TutorialActionExecuteOnEnd::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Actions", Actions);
}

void TutorialActionExecuteOnEnd::Begin() {
    Registered[Root()] = Actions;
    WhenRootStops<&TutorialActionExecuteOnEnd::ExecuteOnStop>();
    Complete();
}

void TutorialActionExecuteOnEnd::ExecuteOnStop(ITutorialStageController* root) {
    Ref<Tutorial> next = Registered.Take(root);
    if (next && Tutorials::IsTownReady()) next->Begin();
}
