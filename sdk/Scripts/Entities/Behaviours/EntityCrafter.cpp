#include "sdk/Scripts/Entities/Behaviours/EntityCrafter.h"

#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void EntityCrafter::Init() {
    EntityBase::Init();
    auto jobs = GetData<ComponentJobQueueData>();
    if (!jobs) return;
    if (auto map = GetData<ComponentMapObjectData>()) {
        map->OnSelectFirst.Add(this, [jobs](bool isSelf) { return OnClick(jobs, isSelf); });
    }
    auto anim = GetData<ComponentAnimatorData>();
    if (!anim) return;
    using Queue = ComponentJobQueueData*;
    jobs->OnProduceBegin.Add(this, [anim](Queue, SharedJob) { anim->SwitchToState("start"); });
    jobs->OnProduceFinish.Add(this, [anim](Queue queue, SharedJob) {
        if (!queue->GotJob()) anim->SwitchToState("end");
    });
}

bool EntityCrafter::OnClick(ComponentJobQueueData* data, bool isSelf) {
    return isSelf && data->ClaimDrop(false);
}
