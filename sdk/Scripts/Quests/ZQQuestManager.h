#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// The quests that run and those that are done.
class ZQQuestManager : public PendingStored<> {};
