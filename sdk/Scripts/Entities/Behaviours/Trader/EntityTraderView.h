#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/Items/Item.h"

class Animator;
class EntityTrader;

// The trader as he is seen: he leaves, comes back, and has a bubble over him while he holds coins for the
// player.
class EntityTraderView : public Component, public IEntityView {
public:
    // They play the same states.
    std::vector<Ref<Animator>> Animators;
    // A tap takes the coins.
    bool CollectOnTap = true;

    void Fields(FieldVisitor& fields) override;
    void Init(EntityBase* entity, const EntityData* row) override;

    // For lessons, which hold him still.
    void SetIdle(bool active);

private:
    void PlayAnimLater(const std::string& state);
    Routine PlayNextFrame(std::string state);
    void OnSend() { PlayAnimLater("end"); }
    void OnAvailable();
    void CheckRewards(SharedItem) { ShowCoins(); }
    void ShowCoins();
    bool DoCollect(bool isCurrent);

    Ref<EntityTrader> trd;
    bool isIdle = false;
};
