#pragma once

#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Game/IClickable.h"

// What FriendReward puts into a friend's town.
class FriendPresent : public ClickerObjectBase, public IClickable {
public:
    void OnEnabled() override { OnInit(); }
    void OnTap() override;
};
