#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockAnim.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"

void TutorialActionBlockAnim::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("IsEnabled", IsEnabled);
}

void TutorialActionBlockAnim::Begin() {
    for (const Ref<SceneObject>& object : AllViews()) {
        if (Animator* animator = object ? FindAnimator(object) : nullptr) animator->SetEnabled(IsEnabled);
    }
    Complete();
}
