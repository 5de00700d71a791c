#include "engine/motion/TweenAlpha.h"

#include "engine/base/Fields.h"

void TweenAlpha::Fields(FieldVisitor& fields) {
    Tween::Fields(fields);
    fields("from", from)("to", to);
}

TweenAlpha* TweenAlpha::Begin(SceneObject* object, float seconds, float to) {
    return BeginTo<TweenAlpha>(object, seconds, to);
}

float TweenAlpha::Value() const {
    if (!property) property = AnimatedProperty(GetObject(), "alpha");
    return property ? property.Read().numbers[0] : 1;
}
void TweenAlpha::SetValue(float value) {
    if (!property) property = AnimatedProperty(GetObject(), "alpha");
    property.Write({{value}});
}

void TweenAlpha::OnUpdate(float factor) {
    SetValue(Maths::Lerp(from, to, factor));
}
