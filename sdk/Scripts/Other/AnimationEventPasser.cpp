#include "sdk/Scripts/Other/AnimationEventPasser.h"

#include "engine/base/Fields.h"

void AnimationEventPasser::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("singleUse", singleUse);
    fields.Method("SendAnimationEvent", this, &AnimationEventPasser::SendAnimationEvent);
}

void AnimationEventPasser::SendAnimationEvent() {
    auto action = OnAnimationEvent;
    if (singleUse) OnAnimationEvent = nullptr;
    if (action) action();
}
