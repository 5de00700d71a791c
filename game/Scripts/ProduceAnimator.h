#pragma once

#include "engine/scene/Component.h"

class Animator;

// For animations of a workshop: lets the one who works there begin and stop.
class ProduceAnimator : public Component {
public:
    Ref<Animator> personage;

    void Fields(FieldVisitor& fields) override;
    void StartAnimate();
    void StopAnimate();
};
