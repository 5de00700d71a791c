#include "sdk/Scripts/Entities/Behaviours/EntityStatic.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/EntitiesController.h"

void EntityStatic::Init() {
    EntityBase::Init();
    Pending("ComponentMapObjectData::IsDraggable");
}

JsonObject EntityStatic::Serialize() {
    std::optional<Vector3> home = EntitiesController::GetDefaultPosition(ID());
    if (home && (ViewObjectPosition() - *home).SquaredLength() < 0.05f) return nullptr;
    return EntityBase::Serialize();
}
