#pragma once

#include "engine/scene/Component.h"

class BubbleGroup;

// One small picture over an object of the town. Bubbles makes them, a group lays them out.
class Bubble : public Component {
public:
    // None until it is in a group.
    Ref<BubbleGroup> Owner;

    // Tells the bubble where on the group's arc it stands, in degrees from the top.
    virtual void SetRotation(float) {}
};
