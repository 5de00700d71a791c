#pragma once

#include "sdk/Scripts/User/PendingStored.h"

// What has been tapped of the clicker groups.
class ClickerSavedata : public PendingStored<> {};
