#include "game/Scripts/ProduceAnimator.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"

void ProduceAnimator::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("personage", personage);
    fields.Method("StartAnimate", this, &ProduceAnimator::StartAnimate);
    fields.Method("StopAnimate", this, &ProduceAnimator::StopAnimate);
}

void ProduceAnimator::StartAnimate() {
    personage->Play("start");
}
void ProduceAnimator::StopAnimate() {
    personage->Play("end");
}
