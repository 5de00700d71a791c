#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// How many people live in the town and how many could.
class Population : public PendingStored<> {};
