#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// How often each tutorial was played.
class Tutorials : public PendingStored<> {};
