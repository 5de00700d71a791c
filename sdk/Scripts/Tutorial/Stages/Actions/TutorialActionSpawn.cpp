#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSpawn.h"

#include "engine/base/Fields.h"
#include "engine/scene/Scene.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityBase.h"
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
    for (int i = int(existing.size()); i < Count; ++i) Add(EntityBase::Create(Entity, Position));
    for (EntityBase* entity : existing) {
        PlaceOnMap(entity, Position);
        Add(entity);
    }
}

void TutorialActionSpawn::Add(EntityBase* entity) {
    if (!entity) return;
    if (!entity->ViewObject) entity->ViewObjectCreate();
    if (SetTarget) Owner->Targets().emplace_back(entity);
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
