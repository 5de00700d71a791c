#pragma once

#include "engine/base/Ref.h"
#include "engine/view/Renderer.h"

class ParticleEffect;
class Sprite;

// Shows the particles of the effect on the same object as pictures that face the camera. A particle of size 1
// is one unit wide.
class ParticleRenderer : public Renderer {
public:
    const Sprite* sprite = nullptr;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Draw(Painter& painter, const CameraMath& camera) override;

private:
    Ref<ParticleEffect> effect;
};
