#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void EntityStatic::Init() {
    EntityBase::Init();
    Map = GetData<ComponentMapObjectData>();
    if (Map) Map->SetIsDraggable(false);
}

JsonObject EntityStatic::Serialize() {
    return IsAtDefaultPosition() ? JsonObject(nullptr) : EntityBase::Serialize();
}
