/*
 * Shows a trader's trips through his animators and hangs a coin bubble over him while he is at
 * home with coins to hand over. Init finds the trader and subscribes to his events, which then
 * queue an animation state, redraw the bubble or both. The handlers use the trader unchecked,
 * because they are subscribed only once Init has found one.
 */
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTraderView.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "game/Scripts/GUI/Windows/Trader/FestivalFireworks.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"

namespace {

constexpr const char* coinGroup = "coin";

}  // namespace

void EntityTraderView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Animators", Animators)("CollectOnTap", CollectOnTap);
}

void EntityTraderView::Init(EntityBase* entity, const EntityData*) {
    trd = dynamic_cast<EntityTrader*>(entity);
    if (!trd) return;
    trd->OnSend.Add(this, &EntityTraderView::OnSend);
    trd->OnAvailable.Add(this, &EntityTraderView::OnAvailable);
    trd->OnGotReward.Add(this, &EntityTraderView::CheckRewards);
    if (CollectOnTap && trd->Map) trd->Map->OnSelectFirst.Add(this, &EntityTraderView::DoCollect);
    // An idle pose set before Init is kept.
    if (!isIdle) PlayAnimLater(trd->IsAvailable() ? "on" : "off");
    ShowCoins();
}

void EntityTraderView::SetIdle(bool active) {
    isIdle = !active;
    PlayAnimLater(active ? "on" : "idle");
}

void EntityTraderView::PlayAnimLater(const std::string& state) {
    // A state still waiting for its frame is dropped, so the last one asked for wins.
    StopRoutines(this);
    StartRoutine(this, PlayNextFrame(state));
}

// The state is taken by value, since the routine resumes after the caller's string may be gone.
Routine EntityTraderView::PlayNextFrame(std::string state) {
    co_await NextFrame();
    for (const Ref<Animator>& animator : Animators) {
        if (animator) animator->Play(state);
    }
}

void EntityTraderView::OnAvailable() {
    FestivalFireworks::Play();
    PlayAnimLater("start");
    ShowCoins();
}

void EntityTraderView::ShowCoins() {
    // Hidden first, so that after a reward the bubble either goes or shows the stack that is now
    // first.
    Bubbles::Hide(trd->BubbleNode(), coinGroup);
    if (!trd->IsPendingReward() || !trd->IsAvailable()) return;
    Bubbles::ShowCustom(trd->BubbleNode(), coinGroup, {Bubbles::BDrop(trd->Reward[0]->Data()->icon)});
}

bool EntityTraderView::DoCollect(bool) {
    if (!trd->IsPendingReward() || !trd->IsAvailable()) return false;
    // Ends when the list is empty or a stack doesn't fit: with three stacks and room for two, the
    // third stays in Reward.
    while (trd->IsPendingReward() && trd->GetReward(trd->Reward[0])) {
    }
    return true;
}
