#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSpawn.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/Scene.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionSpawn::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("SpawnType", SpawnType)("SetTarget", SetTarget)("CheckExisting", CheckExisting)("Entity", Entity)(
        "Object", Object)("Count", Count)("Position", Position);
}

void TutorialActionSpawn::Begin() {
    if (SetTarget) {
        Owner->Targets().clear();
        Owner->UITargets().clear();
    }
    if (SpawnType == Option::Entity) {
        SpawnEntities();
    } else {
        SpawnObjects();
    }
    if (SetTarget) TargetsChanged();
    Complete();
}

void TutorialActionSpawn::SpawnEntities() {
    if (!Entity) return;
    EntitiesController::EntityList existing;
    if (CheckExisting) existing = Player::Current()->Entities->GetEntities(Entity);
    // New ones come first among the targets.
    for (int i = int(existing.size()); i < Count; ++i) Add(EntityBase::Create(Entity, Position));
    for (EntityBase* entity : existing) Add(entity);
}

void TutorialActionSpawn::Add(EntityBase* entity) {
    if (!entity) return;
    if (!entity->ViewObject) entity->ViewObjectCreate();
    PlaceOnMap(entity, FreePlace(*entity));
    if (SetTarget) Owner->Targets().emplace_back(entity);
}

// Beside what the player has built there.
Vector3 TutorialActionSpawn::FreePlace(EntityBase& entity) const {
    auto data = entity.GetData<ComponentMapObjectData>();
    const MapObject* object = data ? data->mapObject.Get() : nullptr;
    if (!object) return Position;
    auto isTaken = [object](const GraphNode* node) { return node->mapObject && node->mapObject != object; };
    Vector3 place = Position;
    if (std::ranges::any_of(Map::GetNodes(object->BoundingBoxCeiledFor(Position)), isTaken))
        Map::FindFreeSpace(object, Position, place, PathGrid::Active()->Width());
    return place;
}

void TutorialActionSpawn::SpawnObjects() {
    if (!Object) return;
    WhenRootStops<&TutorialActionSpawn::RootOnStop>();
    for (int i = 0; i < Count; ++i) {
        SceneObject* copy = Object->Copy();
        copy->SetLocalPosition(Position);
        Scenes::Active()->Add(copy);
        SpawnPool[Root()].emplace_back(copy);
        if (SetTarget) Owner->UITargets().emplace_back(copy);
    }
}

void TutorialActionSpawn::RootOnStop(ITutorialStageController* root) {
    for (const Ref<SceneObject>& copy : SpawnPool.Take(root)) Destroy(copy);
}
