#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

class MeshRenderer;

// A layer of the sea that drifts.
class OceanLayer : public Component {
public:
    // In widths of the picture, each second.
    Vector2 waveSpeed;

    void Fields(FieldVisitor& fields) override;
    void Start() override;
    void Update() override;

private:
    Ref<MeshRenderer> renderer;
};
