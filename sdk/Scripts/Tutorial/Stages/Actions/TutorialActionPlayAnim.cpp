#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionPlayAnim.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"

void TutorialActionPlayAnim::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("AnimationName", AnimationName)("UsageMode", UsageMode)("IsEnabled", IsEnabled);
}

void TutorialActionPlayAnim::Begin() {
    for (const Ref<SceneObject>& object : AllViews()) {
        if (object) PlayOn(object);
    }
    Complete();
}

void TutorialActionPlayAnim::PlayOn(SceneObject* object) {
    // Whatever the mode, it has nothing but animations.
    if (auto skeleton = object->GetComponentInChildren<Skeleton>())
        return skeleton->SetAnimation(AnimationName);
    Animator* animator = FindAnimator(object);
    if (!animator) return;
    if (UsageMode == Mode::Bool) {
        animator->SetBool(AnimationName, IsEnabled);
    } else if (UsageMode == Mode::Trigger) {
        animator->SetTrigger(AnimationName);
    } else if (animator->HasState(AnimationName)) {
        animator->Play(AnimationName, 0);
    } else {
        Log::Warning("Object " + object->name + " does not have animaion with name " + AnimationName);
    }
}
