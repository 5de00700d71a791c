#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionWaitForAnim.h"

#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

void TutorialActionWaitForAnim::Begin() {
    for (const Ref<SceneObject>& object : AllViews()) {
        Ref<Animator> animator = object->GetComponentInChildren<Animator>();
        if (animator) return void(StartRoutine(this, WaitFor(animator)));
    }
    Complete();
}

Routine TutorialActionWaitForAnim::WaitFor(Ref<Animator> animator) {
    co_await NextFrame();
    if (animator) co_await Seconds(animator->StateTimeLeft());
    Complete();
}

void TutorialActionWaitForAnim::End() {
    StopRoutines(this);
}
