#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowAnimation.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void TutorialActionShowAnimation::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("typeAnim", typeAnim);
}

void TutorialActionShowAnimation::Begin() {
    window = GUIManager::GetWindow<UITraningAnimation>();
    if (window) window->PlayAnim(typeAnim, false);
    // Nobody would close what didn't open.
    if (!window || !window->IsOpened()) return Complete();
    window->OnThisClosed.Add(this, &TutorialActionShowAnimation::Complete);
}

void TutorialActionShowAnimation::End() {
    if (window) window->OnThisClosed.Remove(this, &TutorialActionShowAnimation::Complete);
}
