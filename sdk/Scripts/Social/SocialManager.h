#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// The social networks and the friends there.
class SocialManager : public PendingStored<> {};
