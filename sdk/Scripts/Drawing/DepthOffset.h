#pragma once

#include "engine/scene/Component.h"

// A tool for authors: moves its object along the view, which changes what it covers but not where it is seen.
class DepthOffset : public Component {
public:
    float Value = 1;
    void Fields(FieldVisitor& fields) override;
    void Apply();
};
