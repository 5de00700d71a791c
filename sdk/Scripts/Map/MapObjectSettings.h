#pragma once

#include "engine/scene/Component.h"

// Presets on a model whether it may be moved; then it leaves.
class MapObjectSettings : public Component {
public:
    bool Draggable = true;
    void Fields(FieldVisitor& fields) override;
    void Start() override;
};
