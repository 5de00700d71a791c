#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

class MeshRenderer;

// Moves one of its object's pictures on, as long as it is in sight.
class ScrollingUVs : public Component {
public:
    int materialIndex = 0;
    // In widths of the picture, each second.
    Vector2 uvAnimationRate{1, 0};

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void UpdateLate() override;

private:
    Ref<MeshRenderer> renderer;
    Vector2 uvOffset;
};
