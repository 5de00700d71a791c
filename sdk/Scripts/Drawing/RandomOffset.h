#pragma once

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

// Moves its object a little, once.
class RandomOffset : public Component {
public:
    Vector3 MaxOffset;
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};
