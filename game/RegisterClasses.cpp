#include "game/RegisterClasses.h"

#include "game/Tovrana/FriendReward.h"
#include "game/Tovrana/Population.h"

void RegisterGameClasses() {
    // Player
    Classes::Add<FriendReward, PlayerStored>("FriendReward")
        .Text("NameShort", "frew")
        .Text("NameFull", "Friend Reward");
    Classes::Add<Population, PlayerStored>("Population")
        .Text("NameShort", "ppl")
        .Text("NameFull", "Population");
}
