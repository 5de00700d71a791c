#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"

#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"

void EntityBusiness::Init() {
    EntityProducer::Init();
    maxDropLenght = jobs->GetQueueSlots();
    if (!anim) return;
    using Queue = ComponentJobQueueData*;
    jobs->OnProduceEnqueue.Add(this, [this](Queue, SharedJob) { anim->SwitchToState("start"); });
    jobs->OnProduceFinish.Add(this, [this](Queue, SharedJob) { anim->SwitchToState("end"); });
}

void EntityBusiness::Deserialize(const JsonObject& record) {
    EntityProducer::Deserialize(record);
    MapObject::OnAllCollidersActivated.Add(this, &EntityBusiness::TurnOnAnimations);
}

void EntityBusiness::TurnOnAnimations() {
    if (IsWorking() && anim) anim->SwitchToState("start");
    MapObject::OnAllCollidersActivated.Remove(this, &EntityBusiness::TurnOnAnimations);
}

bool EntityBusiness::IsIdle() const {
    return !IsWorking() || int(jobs->GetJobs().size()) < jobs->GetQueueSlots();
}

bool EntityBusiness::DropIsFull() const {
    return IsReady() && int(GetDrop().size()) >= maxDropLenght;
}
