#pragma once

#include "sdk/Scripts/User/PendingStored.h"

class TaskManagerBasic : public PlayerStoredOptional {};

// The order book.
class Tasks : public PendingStored<TaskManagerBasic> {};
