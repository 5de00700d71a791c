#pragma once

#include <vector>

#include "engine/base/Ref.h"

class SpriteRenderer;

// The shadows of something that flies. They stay on the ground and fade as it climbs.
class GroundShadows {
public:
    std::vector<Ref<SpriteRenderer>> pictures;

    // That they lie on the ground now.
    void Remember();
    // What throws them is at this height.
    void Follow(float height);

private:
    std::vector<float> ground;
};
