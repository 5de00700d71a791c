#pragma once

#include <string>

#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

// A building that only says why nobody comes in, in any town.
class EntityLocked : public EntityStatic {
public:
    // The key of its text.
    std::string LockedMessage = "comingsoon";

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    bool OnTap(bool isOwnTown);
};
