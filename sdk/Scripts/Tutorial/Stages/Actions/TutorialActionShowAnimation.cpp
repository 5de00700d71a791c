#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowAnimation.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"

void TutorialActionShowAnimation::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("typeAnim", typeAnim);
}

void TutorialActionShowAnimation::Begin() {
    StartRoutine(this, ShowAtRest());
}

// It covers the whole town, where somebody may be at work.
Routine TutorialActionShowAnimation::ShowAtRest() {
    while (!GameCamera::instance()->HandRests()) co_await NextFrame();
    window = GUIManager::GetWindow<UITraningAnimation>();
    if (window) window->PlayAnim(typeAnim, false);
    // Nobody would close what didn't open.
    if (window && window->IsOpened()) {
        window->OnThisClosed.Add(this, &TutorialActionShowAnimation::Complete);
    } else {
        Complete();
    }
}

void TutorialActionShowAnimation::End() {
    StopRoutines(this);
    if (window) window->OnThisClosed.Remove(this, &TutorialActionShowAnimation::Complete);
}
