#pragma once

#include "engine/scene/Component.h"

class FieldVisitor;

// Shows how a component refers to a row: it logs the unit's name.
class IdPropertyExample : public Component {
public:
    int id = 0;
    void Fields(FieldVisitor& fields) override;
    void Start() override;
};
