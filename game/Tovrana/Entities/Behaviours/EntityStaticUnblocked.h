#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

// Can be tapped while its area is locked, and then tells the level that the area needs.
class EntityStaticUnblocked : public EntityStatic {
public:
    void Start() override;
};
