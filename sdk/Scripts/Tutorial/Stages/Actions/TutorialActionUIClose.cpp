#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUIClose.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/WindowBase.h"

void TutorialActionUIClose::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Target", Target);
}

void TutorialActionUIClose::Begin() {
    if (!Target) {
        GUIManager::CloseAllWindows(true);
    } else if (Target->IsOpened()) {
        Target->Close();
    }
    Complete();
}
