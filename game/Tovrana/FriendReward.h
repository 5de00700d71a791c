#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// What the player got for visits to friends. Written also while a friend's town is shown.
class FriendReward : public PendingStored<> {
public:
    bool CanSave() const override { return true; }
};
