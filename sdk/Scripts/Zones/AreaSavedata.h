#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// Which areas of the map are open.
class AreaSavedata : public PendingStored<> {};
