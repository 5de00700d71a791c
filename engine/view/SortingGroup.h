#pragma once

#include "engine/scene/Component.h"

// Everything below its object is drawn together, as if it were one thing at the group's place. Groups may
// nest.
class SortingGroup : public Component {
public:
    int sortingLayer = 0;
    int sortingOrder = 0;

    void Fields(FieldVisitor& fields) override;
};
