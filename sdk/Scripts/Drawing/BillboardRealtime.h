#pragma once

#include "engine/scene/Component.h"

// Turns its object to the camera in every frame.
class BillboardRealtime : public Component {
public:
    bool NullifyZ = true;
    void Fields(FieldVisitor& fields) override;
    void Update() override;
};
