#include "game/Scripts/GUI/TutorialHand.h"

#include "engine/base/Time.h"
#include "engine/interface/Image.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Bubbles/Icons.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void TutorialHand::OnEnabled() {
    FloatingElement::OnEnabled();
    if (!img) {
        img = GetObject()->GetComponentInChildren<Image>(true);
        tweener = Tween::Of<TweenAlpha>(img->GetObject());
        tweener->duration = 0.5f;
        tweener->from = 0;
        tweener->to = 1;
    }
    OnShow();
}

void TutorialHand::OnShow() {
    StopRoutines(this, "Animate");
    if (img && IsRunning()) StartRoutine(this, Animate(), "Animate");
}

void TutorialHand::OnHide() {
    StopRoutines(this, "Animate");
}

Routine TutorialHand::Animate() {
    while (true) {
        img->sprite = Extensions::GetSprite(Icons::hand);
        SetCurrentTarget(0);
        tweener->PlayForward();
        co_await EndOfFrame();
        while (tweener->IsEnabled()) co_await NextFrame();
        img->sprite = Extensions::GetSprite(Icons::handPoint);
        for (float place = -0.1f; place <= float(TargetCount()) - 0.9f; place += 1.5f * Time::Delta()) {
            SetCurrentTarget(place);
            co_await NextFrame();
        }
        img->sprite = Extensions::GetSprite(Icons::hand);
        tweener->PlayReverse();
        while (tweener->IsEnabled()) co_await NextFrame();
    }
}
