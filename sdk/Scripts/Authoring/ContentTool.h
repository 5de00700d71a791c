#pragma once

#include "engine/scene/Component.h"

// Works on its object when an author runs ./author, and never in the game.
class ContentTool : public Component {
public:
    virtual void Apply() = 0;
};
