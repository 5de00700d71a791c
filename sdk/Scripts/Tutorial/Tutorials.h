#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// The tutorials that run and those that are done.
class Tutorials : public PendingStored<> {};
