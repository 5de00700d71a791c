#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

// On closed land it can be used from the area's level on; before that, a tap tells the level.
class EntityStaticUnblocked : public EntityStatic {
public:
    void Start() override;
};
