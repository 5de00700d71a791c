#pragma once

#include "engine/scene/Component.h"

// Stays upright while the wheel turns.
class LookDown : public Component {
public:
    void UpdateLate() override;
    static void Apply(SceneObject* object);
};
