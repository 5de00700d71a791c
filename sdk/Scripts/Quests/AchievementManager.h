#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// The player's achievements.
class AchievementManager : public PendingStored<> {};
