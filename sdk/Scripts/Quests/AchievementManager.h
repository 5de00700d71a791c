#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// The achievements and how far each has come.
class AchievementManager : public PendingStored<> {};
