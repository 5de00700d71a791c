#include "sdk/Scripts/Entities/Behaviours/EntityZoneHider.h"

#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void EntityZoneHider::Init() {
    if (auto map = GetData<ComponentMapObjectData>()) map->IsClickableSet(this, false, 5);
}

// While a town is being read its land isn't known yet.
void EntityZoneHider::Start() {
    Owner = AreaManager::FindArea(ViewObjectWorldPosition());
    if (!Owner) return;
    Owner->OnUnlocked.Add(this, &EntityZoneHider::Suicide);
    Suicide(Owner->Unlocked());
}

void EntityZoneHider::Suicide(bool unlocked) {
    if (unlocked) Destroy(false, true);
}
