#include "sdk/Scripts/Entities/Behaviours/EntityBusiness.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"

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
    Pending("MapObject::OnAllCollidersActivated");
}

void EntityBusiness::TurnOnAnimations() {
    if (IsWorking() && anim) anim->SwitchToState("start");
}

bool EntityBusiness::IsIdle() const {
    return !IsWorking() || int(jobs->GetJobs().size()) < jobs->GetQueueSlots();
}
