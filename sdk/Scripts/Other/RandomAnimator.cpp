#include "sdk/Scripts/Other/RandomAnimator.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

void RandomAnimator::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("triggerInterval", triggerInterval);
}

void RandomAnimator::OnWake() {
    triggerInterval = std::max(triggerInterval, 2.0f);
    StartRoutine(this, Vary());
}

Routine RandomAnimator::Vary() {
    Ref<Animator> animator = GetComponent<Animator>();
    animator->SetFloat("random", Random::Value());
    co_await Seconds(triggerInterval * (1 + Random::Value()));
    while (true) {
        animator->SetFloat("random", Random::Value());
        animator->SetTrigger("switch");
        co_await Seconds(triggerInterval * (0.85f + 0.3f * Random::Value()));
    }
}
