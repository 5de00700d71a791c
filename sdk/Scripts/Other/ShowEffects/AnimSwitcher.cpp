#include "sdk/Scripts/Other/ShowEffects/AnimSwitcher.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"

void AnimSwitcher::Fields(FieldVisitor& fields) {
    BatchAnimatorBase::Fields(fields);
    fields("Targets", Targets)("OffAnim", OffAnim)("OnAnim", OnAnim);
}

RoutineHandle AnimSwitcher::Show() {
    Play(OnAnim);
    return {};
}

void AnimSwitcher::Play(const std::string& animation) const {
    for (const Ref<Animator>& target : Targets) target->Play(animation);
}
