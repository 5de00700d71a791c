#include "game/Scripts/GUI/Windows/Progress/UITraningAnimation.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Other/AnimationEventPasser.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void UITraningAnimation::TraningAnimation::Fields(FieldVisitor& fields) {
    fields("State", State)("Animator", Animator)("AnimationName", AnimationName);
}

void UITraningAnimation::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("OkButton", OkButton)("okAnimator", okAnimator)("animatorList", animatorList);
    fields("titleText", titleText);
}

void UITraningAnimation::OnWake() {
    WindowBase::OnWake();
    OkButton->onClick.Add(this, [this] { Close(); });
    for (const TraningAnimation& entry : animatorList) {
        if (entry.Animator) entry.Animator->GetObject()->SetActive(false);
    }
}

void UITraningAnimation::PlayAnim(TraningAnimationEnum anim, bool canSkip) {
    if (IsOpened()) return;
    currentState = &animatorList.at(std::size_t(anim));
    if (Open() && canSkip) ResetOkButton();
}

void UITraningAnimation::OnOpen() {
    GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {OkButton->GetObject()});
    if (currentState) titleText->text = Extensions::Localize(NameOf(currentState->State));
    Ref<Animator> animator = currentAnimator();
    if (!animator) {
        ResetOkButton();
        return WindowBase::OnOpen();
    }
    OkButton->usable = false;
    if (okAnimator) okAnimator->Play("off");
    animator->GetObject()->SetActive(true);
    animator->CrossFade(currentState->AnimationName, 0, -1, 0);
    if (auto passer = animator->GetComponent<AnimationEventPasser>()) {
        passer->OnAnimationEvent = [self = Ref(this)] {
            if (self) self->ResetOkButton();
        };
    } else {
        StartRoutine(this, ResetOkButtonTimed(animator));
    }
    WindowBase::OnOpen();
}

Routine UITraningAnimation::ResetOkButtonTimed(Ref<Animator> animator) {
    co_await NextFrame();
    if (animator) co_await Seconds(animator->StateLength() - 1.2f);
    ResetOkButton();
}

void UITraningAnimation::ResetOkButton() {
    if (OkButton->usable) return;
    OkButton->usable = true;
    if (okAnimator) okAnimator->Play("on", 0);
}

bool UITraningAnimation::TryClose() {
    return OkButton->usable;
}

void UITraningAnimation::OnClose() {
    GameCamera::Disallow(this);
    if (Animator* animator = currentAnimator()) animator->GetObject()->SetActive(false);
    currentState = nullptr;
    StopRoutines(this);
    WindowBase::OnClose();
}
