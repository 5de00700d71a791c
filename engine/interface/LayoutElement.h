#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

// What a group needs to know of one of its children.
class LayoutElement : public Component {
public:
    // In place of the child's own size; negative sides have no opinion.
    Vector2 preferred{-1, -1};
    // Takes so many shares of what the others leave along a row or column; 0 takes its own size.
    float flexible = 0;
    // The group leaves it alone.
    bool staysFree = false;

    void Fields(FieldVisitor& fields) override;
};
