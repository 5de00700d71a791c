#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void EntityPlant::Init() {
    EntityCollectable::Init();
    jobs = GetData<ComponentJobQueueData>();
    if (auto map = GetData<ComponentMapObjectData>()) map->OnSelectFirst.Add(this, &EntityPlant::OnTap);
    using Queue = ComponentJobQueueData*;
    jobs->OnProduceFinish.Add(this, [this](Queue, SharedJob) { OnStateChanged(EntityState::IDLE); });
    jobs->OnDropClaimed.Add(this, [this](Queue, SharedDrop) { OnHarvest(); });
    const auto& recipes = jobs->Settings()->RecipeList;
    if (!recipes.empty()) Fruit = recipes[0]->Product->Data();
    if (!Fruit) Log::Error("Fruit for " + name() + " is not specified!");
}

bool EntityPlant::GotDrop() const {
    return jobs->GotDrop();
}
bool EntityPlant::IsDead() const {
    return Lives == 0 && !jobs->GotJob() && !GotDrop();
}

void EntityPlant::Play(const char* state) {
    if (anims) anims->SwitchToState(state);
}

void EntityPlant::StartGrow() {
    if (!Fruit || GotDrop() || jobs->GotJob() || Lives == 0) return;
    --Lives;
    jobs->AddJob(Fruit);
}

bool EntityPlant::OnTap(bool isOwnTown) {
    if (!isOwnTown || !GotDrop() || !jobs->IsClaimAllowed()) return false;
    if (jobs->ClaimDrop(true)) OnCollect(this);
    return true;
}

void EntityPlant::OnHarvest() {
    StartGrow();
    if (!IsDead() && GotDrop()) return;
    Play(IsDead() ? "dead" : "grow");
    StateChange(EntityState::NONE);
}

EntityState EntityPlant::OnStateChanged(EntityState newState) {
    if (!ViewObject || (newState != EntityState::IDLE && newState != EntityState::NONE)) return newState;
    if (IsDead()) Play("dead");
    if (GotDrop()) {
        OnReady(this);
        Play("ready");
    }
    return newState;
}
