#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMainUI.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/UIEventManager.h"

void TutorialActionMainUI::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Show", Show);
}

void TutorialActionMainUI::Begin() {
    UIEventManager::SetUIHidden(!Show);
    Complete();
}
