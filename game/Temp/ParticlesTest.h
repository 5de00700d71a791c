#pragma once

#include "engine/scene/Component.h"

// For trying out how gains look: the keys 3 and 4 let more and more of an item fly from its object.
class ParticlesTest : public Component {
public:
    int id = 0;
    int amount = 15;

    void Fields(FieldVisitor& fields) override;
    void Update() override;

private:
    int total = 0;
};
