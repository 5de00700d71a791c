#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

// The castle, which tells the level that it needs while its area is open.
class EntityCastle : public EntityStatic {
public:
    void Init() override;
    // False lets the tap go on.
    bool OnTap(bool isOwnTown);
};
