#pragma once

#include "sdk/Scripts/User/PendingStored.h"

class TaskManagerBasic : public PlayerStoredOptional {};

// The player's orders.
class Tasks : public PendingStored<TaskManagerBasic> {};
