#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTradeZone.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTourist.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/User/Player.h"

void EntityTradeZone::Init() {
    EntityBase::Init();
    generator = FilterValues::GetValue<const TaskData*>(EntityData(), "tasks");
    if (!generator) {
        Log::Error("Generator item for " + EntityData()->name +
                   " is not specified as filter with key 'tasks'.");
    }
    auto map = GetData<ComponentMapObjectData>();
    if (!map) return;
    map->ObjectType = MapObject::Type::Normal;
    map->SetIsDraggable(false);
    map->IsClickableSet(this, false, 100);
    size = map->MapSize();
}

bool EntityTradeZone::CanGetTask(EntityNPC*) {
    return !EntityTourist::GetTourist(this);
}

SharedQuest EntityTradeZone::GetTask(const ItemData*) {
    return GetPlayer()->Tasks->AddRequest(generator);
}

Vector3 EntityTradeZone::GetTargetPosition() {
    float x = Random::Range(-0.25f, 0.25f), z = Random::Range(-0.25f, 0.25f);
    return ViewObjectPosition() + Vector3(x * size.x, 0, z * size.z);
}

Vector3 EntityTradeZone::GetTargetNearPosition() {
    float far = Random::Range(0, 2) ? 1.0f : -1.0f, along = Random::Range(-0.5f, 0.5f);
    bool isAlongX = Random::Range(0, 2);
    return ViewObjectWorldPosition() +
           Vector3((isAlongX ? far : along) * size.x, 0, (isAlongX ? along : far) * size.z);
}

Routine EntityTradeZone::TaskComplete(EntityTourist* tourist) {
    Ref visitor = tourist;
    visitor->StateChange(EntityState::IDLE);
    Ref animator = visitor->GetData<ComponentAnimatorData>();
    if (animator) {
        animator->SwitchToState(Random::Range(0, 2) ? "Joy1" : "Joy2");
        co_await NextFrame();
        co_await Seconds(animator->TimeTillAnimationEnd() + 2 * animator->AnimationLength());
    }
    visitor->StateChange(EntityState::NONE);
    co_await Seconds(3);
}
