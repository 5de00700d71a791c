#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSaveAllow.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionSaveAllow::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsAllowed", IsAllowed);
}

void TutorialActionSaveAllow::Begin() {
    OnRootComplete(Root());
    if (!IsAllowed) Player::CanSave.Add(&BlockSave);
    WhenRootStops<&TutorialActionSaveAllow::OnRootComplete>();
    Complete();
}

// There is one ban for all roots.
void TutorialActionSaveAllow::OnRootComplete(ITutorialStageController*) {
    Player::CanSave.Remove(&BlockSave);
}
