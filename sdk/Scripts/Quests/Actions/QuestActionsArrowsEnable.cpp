#include "sdk/Scripts/Quests/Actions/QuestActionsArrowsEnable.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/FloatingGUI.h"

void QuestActionsArrowsEnable::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsVisible", IsVisible);
}

void QuestActionsArrowsEnable::Begin() {
    FloatingGUI::SetVisible(PointerOwner(), IsVisible);
    Complete();
}
