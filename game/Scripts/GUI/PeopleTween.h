#pragma once

#include "engine/scene/Component.h"

class TweenColor;

// Gives its object a colour tween.
class PeopleTween : public Component {
public:
    Ref<TweenColor> tweenColor;
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};
