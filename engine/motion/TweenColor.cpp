#include "engine/motion/TweenColor.h"

#include "engine/base/Fields.h"

void TweenColor::Fields(FieldVisitor& fields) {
    Tween::Fields(fields);
    fields("from", from)("to", to);
}

TweenColor* TweenColor::Begin(SceneObject* object, float seconds, const Color& to) {
    return BeginTo<TweenColor>(object, seconds, to);
}

Color TweenColor::Value() const {
    if (!property) property = AnimatedProperty(GetObject(), "color");
    if (!property) return Color::White();
    PropertyValue value = property.Read();
    return {value.numbers[0], value.numbers[1], value.numbers[2], value.numbers[3]};
}
void TweenColor::SetValue(const Color& value) {
    if (!property) property = AnimatedProperty(GetObject(), "color");
    property.Write({{value.r, value.g, value.b, value.a}});
}

void TweenColor::OnUpdate(float factor) {
    SetValue(Color::Lerp(from, to, factor));
}
