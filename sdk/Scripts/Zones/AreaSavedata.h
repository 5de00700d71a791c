#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// Which areas of the map are unlocked.
class AreaSavedata : public PendingStored<> {};
