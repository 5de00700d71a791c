#include "game/Models/Board/BoardVehicle.h"

#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

namespace {

constexpr const char* payGroup = "pay";
// Over whoever waits there.
constexpr Vector3 payOffset{0, 1.8f, 0};

}  // namespace

void BoardVehicle::Start() {
    Vehicle::Start();
    auto view = GetObject()->GetComponentInParent<EntityView>();
    if (view) owner = dynamic_cast<EntityBoard*>(view->Entity.Get());
    if (!owner) return;
    owner->OnBeforeCollectReward.Add(this, &BoardVehicle::OnBeforeCollectReward);
    owner->OnCollectReward.Add(this, &BoardVehicle::OnCollectReward);
    if (available) ShowPay();
}

void BoardVehicle::OnTap() {
    auto map = owner ? owner->GetData<ComponentMapObjectData>() : nullptr;
    if (map) map->OnObjectSelect();
}

bool BoardVehicle::HasPay() const {
    return owner && !owner->Rewards.empty();
}

void BoardVehicle::OnReturn() {
    ShowPay();
    Vehicle::OnReturn();
}

void BoardVehicle::ShowPay() {
    if (!HasPay()) return;
    SceneObject* home = Bubbles::GetBubbleNode(path->nodes.back(), payOffset);
    Bubbles::Hide(home, payGroup);
    Bubbles::ShowCustom(home, payGroup, {Bubbles::BDrop(owner->Rewards.front()->Data()->icon)});
}

void BoardVehicle::OnBeforeCollectReward() {
    rewardEffects.emplace();
}

void BoardVehicle::OnCollectReward(bool isCollected) {
    if (isCollected) Bubbles::Hide(path->nodes.back(), payGroup);
    // Without a batch the player got the rewards at once.
    if (!rewardEffects) return;
    OnCollected(isCollected, EffectBatch::End(rewardEffects));
}
