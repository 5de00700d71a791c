#include "sdk/Scripts/Entities/Behaviours/EntityDwarfProducer.h"

#include "sdk/Scripts/Map/ComponentMapObject.h"

void EntityDwarfProducer::Init() {
    RepairableEntity::Init();
    if (Map) Map->SetIsDraggable(false);
    InitPaleView();
}

void EntityDwarfProducer::OnViewEnable() {
    RepairableEntity::OnViewEnable();
    RefreshView();
}
