#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

// Changes every way that the seeker of its object finds.
class PathModifier : public Component {
public:
    // None when no way was found.
    virtual void Apply(std::vector<Vector3>* path) = 0;
};
