#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// What was tapped on the map, and when.
class ClickerSavedata : public PendingStored<> {};
