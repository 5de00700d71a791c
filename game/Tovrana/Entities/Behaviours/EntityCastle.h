#pragma once

#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

// The castle. Once its land is open it tells the level from which the prince is there.
class EntityCastle : public EntityStatic {
public:
    void Init() override;
    // False lets the tap go on.
    bool OnTap(bool isOwnTown);
};
