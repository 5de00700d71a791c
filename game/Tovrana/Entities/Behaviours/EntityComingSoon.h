#pragma once

#include "sdk/Scripts/Entities/EntityBase.h"

// Stands for a building that a later version brings.
class EntityComingSoon : public EntityBase {
public:
    void Init() override;
    static bool OnTap(bool isOwnTown);
};
