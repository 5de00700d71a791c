#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"

#include "sdk/Scripts/Map/ComponentMapObject.h"

void EntityHouse::Init() {
    EntityRepairableProducer::Init();
    if (Map) Map->SetIsDraggable(false);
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
