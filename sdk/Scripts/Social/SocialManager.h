#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// The player's account and friends.
class SocialManager : public PendingStored<> {};
