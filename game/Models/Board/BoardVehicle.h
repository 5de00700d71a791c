#pragma once

#include <optional>

#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Scripts/Game/IClickable.h"
#include "sdk/Scripts/Items/EffectBatch.h"

class EntityBoard;

// Carries the orders of the board above it. A tap on it is one on the board.
class BoardVehicle : public Vehicle, public IClickable {
public:
    void Start() override;
    void OnTap() override;
    bool UseOrientPath() const override { return false; }

protected:
    // The player has tried to take the rewards, which wait to be seen on their way.
    virtual void OnCollected(bool isCollected, const PlayerItems::EffectStack& rewards) = 0;
    // The board owes the player something.
    bool HasPay() const;

    Ref<EntityBoard> owner;

private:
    void OnBeforeCollectReward();
    void OnCollectReward(bool isCollected);

    std::optional<EffectBatch> rewardEffects;
};
