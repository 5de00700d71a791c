#include "engine/motion/TweenScale.h"

#include "engine/base/Fields.h"

void TweenScale::Fields(FieldVisitor& fields) {
    Tween::Fields(fields);
    fields("from", from)("to", to);
}

TweenScale* TweenScale::Begin(SceneObject* object, float seconds, const Vector3& to) {
    auto* tween = Tween::Begin<TweenScale>(object, seconds);
    tween->SetStartToCurrentValue();
    tween->to = to;
    tween->FinishIfInstant();
    return tween;
}

Vector3 TweenScale::Value() const {
    return GetObject()->LocalScale();
}
void TweenScale::SetValue(const Vector3& value) {
    GetObject()->SetLocalScale(value);
}

void TweenScale::OnUpdate(float factor, bool) {
    SetValue(Vector3::LerpUnclamped(from, to, factor));
}
