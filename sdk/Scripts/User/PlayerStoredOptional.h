#pragma once

#include "sdk/Scripts/User/PlayerStored.h"

// A part that isn't given to every player.
class PlayerStoredOptional : public PlayerStored {};
