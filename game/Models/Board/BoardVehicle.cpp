#include "game/Models/Board/BoardVehicle.h"

#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void BoardVehicle::Start() {
    Vehicle::Start();
    auto view = GetObject()->GetComponentInParent<EntityView>();
    if (view) owner = dynamic_cast<EntityBoard*>(view->Entity.Get());
    if (!owner) return;
    owner->OnBeforeCollectReward.Add(this, &BoardVehicle::OnBeforeCollectReward);
    owner->OnCollectReward.Add(this, &BoardVehicle::OnCollectReward);
}

void BoardVehicle::OnTap() {
    auto map = owner ? owner->GetData<ComponentMapObjectData>() : nullptr;
    if (map) map->OnObjectSelect();
}

bool BoardVehicle::HasPay() const {
    return owner && !owner->Rewards.empty();
}

void BoardVehicle::OnBeforeCollectReward() {
    rewardEffects.emplace();
}

void BoardVehicle::OnCollectReward(bool isCollected) {
    // Without a batch the player got the rewards at once.
    if (rewardEffects) OnCollected(isCollected, EffectBatch::End(rewardEffects));
}
