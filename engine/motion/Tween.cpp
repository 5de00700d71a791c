#include "engine/motion/Tween.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"

namespace {

// Sixty sixtieths make a little less than one.
constexpr float nearEnd = 0.00001f;

float Ease(TweenMethod method, float factor) {
    constexpr float quarter = Maths::PI / 2;
    switch (method) {
        case TweenMethod::Linear:
            break;
        case TweenMethod::EaseIn:
            return 1 - std::sin(quarter * (1 - factor));
        case TweenMethod::EaseOut:
            return std::sin(quarter * factor);
        case TweenMethod::EaseInOut:
            return factor - std::sin(factor * 2 * Maths::PI) / (2 * Maths::PI);
        case TweenMethod::BounceIn:
            return Easing::easeOutBounce(0, 1, factor);
        case TweenMethod::BounceOut:
            return 1 - Easing::easeOutBounce(0, 1, 1 - factor);
    }
    return factor;
}

}  // namespace

void Tween::Fields(FieldVisitor& fields) {
    MotionComponent::Fields(fields);
    fields("duration", duration)("delay", delay)("method", method)("style", style)("curve", curve);
    fields.Method("PlayForward", this, &Tween::PlayForward);
    fields.Method("PlayReverse", this, &Tween::PlayReverse);
    fields.Method("ResetToBeginning", this, &Tween::ResetToBeginning);
}

void Tween::Play(bool forward) {
    isForward = forward;
    SetEnabled(true);
}

void Tween::ResetToBeginning() {
    isForward = true;
    factor = 0;
    waited = 0;
    Sample(0);
}

void Tween::PlayFromStart(float seconds) {
    duration = seconds;
    ResetToBeginning();
    PlayForward();
}

void Tween::Sample(float at) {
    float share = Ease(method, Maths::ClampToOne(at));
    OnUpdate(curve.Keys().empty() ? share : curve.Evaluate(share));
}

Tween* Tween::Of(SceneObject* object, const ClassInfo& info) {
    if (!object) ThrowNullReference(typeid(SceneObject));
    for (Tween* present : object->GetComponents<Tween>()) {
        if (present->GetClass().IsA(info)) return present;
    }
    auto* tween = static_cast<Tween*>(object->AddComponent(info));
    tween->SetEnabled(false);
    tween->StartFromPresent();
    tween->EndAtPresent();
    return tween;
}

void Tween::Restart(float seconds) {
    onFinished.Clear();
    duration = seconds;
    delay = 0;
    style = TweenStyle::Once;
    isForward = true;
    factor = 0;
    waited = 0;
    SetEnabled(true);
}

void Tween::FinishIfInstant() {
    if (duration > 0) return;
    factor = 1;
    SetEnabled(false);
    Sample(1);
}

void Tween::StepMotion(float seconds) {
    if (waited < delay) {
        waited += seconds;
        if (waited < delay) return;
        seconds = waited - delay;
    }
    factor += (isForward ? 1.0f : -1.0f) * (duration > 0 ? seconds / duration : 1);
    if (style == TweenStyle::Loop) {
        factor -= std::floor(factor);
    } else if (style == TweenStyle::BackAndForth) {
        // Two runs, there and back, make one round.
        float round = isForward ? factor : 2 - factor;
        round -= 2 * std::floor(round / 2);
        isForward = round < 1;
        factor = isForward ? round : 2 - round;
    } else if (isForward ? factor >= 1 - nearEnd : factor <= nearEnd) {
        factor = isForward ? 1 : 0;
        waited = 0;
        SetEnabled(false);
        Sample(factor);
        onFinished();
        return;
    }
    Sample(factor);
}
