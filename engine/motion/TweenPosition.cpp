#include "engine/motion/TweenPosition.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void TweenPosition::Fields(FieldVisitor& fields) {
    Tween::Fields(fields);
    fields("from", from)("to", to);
}

TweenPosition* TweenPosition::Begin(SceneObject* object, float seconds, const Vector3& to) {
    return BeginTo<TweenPosition>(object, seconds, to);
}

Vector3 TweenPosition::Value() const {
    return GetObject()->LocalPosition();
}
void TweenPosition::SetValue(const Vector3& value) {
    GetObject()->SetLocalPosition(value);
}

void TweenPosition::OnUpdate(float factor, bool) {
    SetValue(Vector3::LerpBeyond(from, to, factor));
}
