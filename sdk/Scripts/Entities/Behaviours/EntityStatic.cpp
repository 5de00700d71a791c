#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"

void EntityStatic::Init() {
    EntityBase::Init();
    Map = GetData<ComponentMapObjectData>();
    if (Map) Map->SetIsDraggable(false);
}

JsonObject EntityStatic::Serialize() {
    std::optional<Vector3> home = EntitiesController::GetDefaultPosition(ID());
    if (home && (ViewObjectPosition() - *home).SquaredLength() < 0.05f) return nullptr;
    return EntityBase::Serialize();
}
