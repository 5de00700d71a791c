#include "game/RegisterClasses.h"

#include "game/Scripts/GUI/Windows/UIOrderRewardProgress.h"
#include "game/Tovrana/FriendReward.h"
#include "game/Tovrana/Population.h"

void RegisterGameClasses() {
    // Interface
    Classes::Add<UIOrderRewardProgress, Component>("UIOrderRewardProgress");

    // Player
    Classes::Add<FriendReward, PlayerStored>("FriendReward")
        .Text("NameShort", "frew")
        .Text("NameFull", "Friend Reward");
    Classes::Add<Population, PlayerStored>("Population")
        .Text("NameShort", "ppl")
        .Text("NameFull", "Population");
}
