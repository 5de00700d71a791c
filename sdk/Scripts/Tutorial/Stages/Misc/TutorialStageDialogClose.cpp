#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialogClose.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Bubbles/BubbleDialog.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"

void TutorialStageDialogClose::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Weak", Weak);
}

void TutorialStageDialogClose::Begin() {
    UITutorialInterface::Hide(Weak);
    BubbleDialog::Hide(Root());
    Complete();
}
