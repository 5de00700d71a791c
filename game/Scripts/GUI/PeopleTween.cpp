#include "game/Scripts/GUI/PeopleTween.h"

#include "engine/base/Fields.h"
#include "engine/motion/TweenColor.h"

void PeopleTween::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("tweenColor", tweenColor);
}

void PeopleTween::OnWake() {
    if (!tweenColor) tweenColor = Tween::Of<TweenColor>(GetObject());
}
