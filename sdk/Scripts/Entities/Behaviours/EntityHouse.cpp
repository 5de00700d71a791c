#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"

#include "sdk/Scripts/Map/ComponentMapObject.h"

void EntityHouse::Init() {
    EntityRepairableProducer::Init();
    if (Map) {
        Map->SetIsDraggable(false);
        // Its rent is taken like the goods of a workshop. What the repair brings comes with the tent.
        Map->OnSelectFirst.Add(this, [this](bool) { return IsRepaired() && TryCollect(nullptr); });
    }
    Job->OnDropsClaimed.Add(this, [this](ComponentJobQueueData*) { Work(); });
    InitPaleView();
}

void EntityHouse::Work() {
    if (IsRepaired() && !IsReady()) StartJob();
}

void EntityHouse::OnViewEnable() {
    EntityRepairableProducer::OnViewEnable();
    RefreshView();
}
