#include "engine/motion/TweenScale.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void TweenScale::Fields(FieldVisitor& fields) {
    Tween::Fields(fields);
    fields("from", from)("to", to);
}

TweenScale* TweenScale::Begin(SceneObject* object, float seconds, const Vector3& to) {
    return BeginTo<TweenScale>(object, seconds, to);
}

Vector3 TweenScale::Value() const {
    return GetObject()->LocalScale();
}
void TweenScale::SetValue(const Vector3& value) {
    GetObject()->SetLocalScale(value);
}

void TweenScale::OnUpdate(float factor) {
    SetValue(Vector3::LerpBeyond(from, to, factor));
}
