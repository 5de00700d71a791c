#include "game/Scripts/FarmBarn/RandomAnimatorController.h"

#include <string>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"

void RandomAnimatorController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("myAnimator", myAnimator)("timeDelay", timeDelay)("maxAnimCount", maxAnimCount);
}

void RandomAnimatorController::Start() {
    StartRoutine(this, StartRandomAnimation());
}

Routine RandomAnimatorController::StartRandomAnimation() {
    while (true) {
        myAnimator->Play(std::to_string(Random::Range(1, maxAnimCount)));
        co_await Seconds(timeDelay);
    }
}
