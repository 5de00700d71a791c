#include "sdk/Scripts/User/PlayerStored.h"

#include "sdk/Scripts/User/Player.h"

bool PlayerStored::CanSave() const {
    return Player == ::Player::Active();
}
