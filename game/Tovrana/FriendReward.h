#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// What friends sent and were sent.
class FriendReward : public PendingStored<> {
public:
    bool CanSave() const override { return true; }
};
