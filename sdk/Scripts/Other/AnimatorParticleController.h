#pragma once

#include "engine/scene/Component.h"

class ParticleEffect;

// For animations of its object: lets an effect play and stop.
class AnimatorParticleController : public Component {
public:
    // The first one below when none is given.
    Ref<ParticleEffect> Target;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Play();
    void Stop();
};
