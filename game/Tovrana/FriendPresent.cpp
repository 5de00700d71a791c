#include "game/Tovrana/FriendPresent.h"

#include "game/Tovrana/FriendReward.h"
#include "sdk/Scripts/User/Player.h"

void FriendPresent::OnTap() {
    Player::Current()->GetComponent<FriendReward>()->Collect();
    OnCollected();
}
