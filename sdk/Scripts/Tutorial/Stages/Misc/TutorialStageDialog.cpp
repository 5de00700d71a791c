#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialog.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Bubbles/BubbleDialog.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

using TutorialPosition = UITutorialInterface::TutorialPosition;

void TutorialStageDialog::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Text", Text)("HideNextButton", HideNextButton)("Position", Position)("DoNotWait", DoNotWait);
    fields("CloseOnAnyClick", CloseOnAnyClick)("SpeakerObject", SpeakerObject);
}

std::string TutorialStageDialog::Autoname() const {
    return Text.IsAssigned() ? "Dialog: " + Text.tag : TutorialAction::Autoname();
}

void TutorialStageDialog::Begin() {
    EntityBase* speaker = BubbleDialog::GetTarget(Extensions::First(LivingTargets()), SpeakerObject);
    if (Position != TutorialPosition::OverHead) return ShowInWindow(speaker, Position);
    UITutorialInterface::Hide(true);
    if (GUIManager::AnyWindowsOpened(true, true)) return ShowInWindow(speaker, TutorialPosition::TopLeft);
    ShowOverHead(speaker);
}

void TutorialStageDialog::ShowOverHead(EntityBase* speaker) {
    BubbleDialog::Action onNext;
    if (!DoNotWait)
        onNext = [self = Ref(this)] {
            if (self) self->OnNext();
        };
    BubbleDialog* bubble =
        BubbleDialog::Show(speaker, Root(), Text, CloseOnAnyClick, !HideNextButton, onNext);
    if (bubble) GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {bubble->GetObject()});
    if (!bubble || !Waits()) Complete();
}

void TutorialStageDialog::ShowInWindow(EntityBase* speaker, TutorialPosition position) {
    BubbleDialog::Hide(Root());
    Object* mob = speaker ? static_cast<Object*>(speaker) : SpeakerObject.Get();
    if (!Waits()) {
        UITutorialInterface::Show(Text, {}, position, DoNotWait && !HideNextButton, mob,
                                  CloseOnAnyClick && !HideNextButton);
        return Complete();
    }
    if (auto button = UITutorialInterface::NextButton()) {
        GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {button->GetObject()});
    }
    UITutorialInterface::Show(
        Text,
        [self = Ref(this)] {
            if (self) self->OnNext();
        },
        position, false, mob, CloseOnAnyClick);
}

void TutorialStageDialog::End() {
    GameCamera::Disallow(this);
}
