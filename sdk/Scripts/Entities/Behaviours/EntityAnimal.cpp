#include "sdk/Scripts/Entities/Behaviours/EntityAnimal.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Units/UnitPathMono.h"
#include "sdk/Scripts/Units/YardUnit.h"
#include "sdk/Scripts/User/Player.h"

namespace {

EntityYard* Nearest(const std::vector<EntityYard*>& yards, const Vector3& position) {
    auto nearest = std::ranges::min_element(yards, {}, [&position](EntityYard* yard) {
        return (yard->ViewObjectWorldPosition() - position).SquaredLength();
    });
    return nearest == yards.end() ? nullptr : *nearest;
}

}  // namespace

void EntityAnimal::Fields(FieldVisitor& fields) {
    EntityBase::Fields(fields);
    fields("PassAllClicksToYard", PassAllClicksToYard);
}

void EntityAnimal::Init() {
    EntityBase::Init();
    jobs = GetData<ComponentJobQueueData>();
    anims = GetData<ComponentAnimatorData>();
    using Queue = ComponentJobQueueData*;
    jobs->OnProduceBegin.Add(this, [this](Queue, SharedJob) { Refresh(); });
    jobs->OnProduceFinish.Add(this, [this](Queue, SharedJob) { Refresh(); });
    jobs->OnDropClaimed.Add(this, [this](Queue, SharedDrop) {
        if (!anims) return;
        anims->SetBool("IsHungry", true);
        anims->SetBool("IsReady", false);
        anims->SetTrigger("Collect");
    });
    if (auto map = GetData<ComponentMapObjectData>()) {
        map->OnSelectSecond.Add(this, &EntityAnimal::OnTap);
        map->IsDynamic = true;
        map->SetIsDraggable(false);
    }
}

void EntityAnimal::JoinYard() {
    EntityYard* found = yard ? nullptr : FindYard();
    if (found) found->UnitAdd(this, true);
}

// An animal that goes makes room.
void EntityAnimal::Destroy(bool isClearing, bool removeViewObject) {
    if (yard && !isClearing) yard->UnitRemove(this);
    EntityBase::Destroy(isClearing, removeViewObject);
}

// ---- Its yard ----

void EntityAnimal::SetYard(EntityYard* value) {
    yard = value;
    Refresh();
}

void EntityAnimal::LeaveStand() {
    if (idlePosition) idlePosition->IsOccupied = false;
    idlePosition = nullptr;
}

EntityYard* EntityAnimal::FindYard() const {
    auto isHome = [this](EntityBase* entity) {
        return static_cast<EntityYard*>(entity)->UnitType == EntityDataActual();
    };
    std::vector<EntityYard*> yards = Controller->GetEntities<EntityYard>(isHome), roomy = yards;
    std::erase_if(roomy, [](const EntityYard* each) { return !each->HasRoom(); });
    return Nearest(roomy.empty() ? yards : roomy, ViewObjectWorldPosition());
}

EntityYard* EntityAnimal::FindYard(const ::EntityData* animal, const Vector3& position) {
    return Nearest(Player::Current()->Entities->GetEntities<EntityYard>([animal](EntityBase* entity) {
        auto* yard = static_cast<EntityYard*>(entity);
        return yard->UnitType == animal && yard->HasRoom();
    }),
                   position);
}

// ---- What it does ----

// The saved state says nothing of the present job.
void EntityAnimal::Refresh() {
    OnStateChanged(CurrentEntityState());
}

EntityState EntityAnimal::OnStateChanged(EntityState newState) {
    if (!ViewObject || !unit) return newState;
    animRoutine.Stop();
    EntityState shown = newState;
    if (shown == EntityState::NONE || shown == EntityState::IDLE) {
        shown = jobs->GotJob() ? EntityState::PRODUCE : EntityState::IDLE;
    }
    if (shown != EntityState::IDLE && shown != EntityState::PRODUCE && shown != EntityState::STATIC) {
        return newState;
    }
    bool isIdle = shown == EntityState::IDLE;
    if (anims) {
        anims->SetBool("IsHungry", isIdle && !jobs->GotDrop());
        anims->SetBool("IsReady", isIdle && jobs->GotDrop());
    }
    if (shown == EntityState::PRODUCE) {
        LeaveStand();
        const UnitPath* path = yard ? yard->GetPath() : nullptr;
        if (path && !path->IsEmtpy()) unit->MoveAround(path);
        return newState;
    }
    unit->StopWalking();
    if (!isIdle) return newState;
    if (yard && yard->PathData() && !yard->PathData()->DefaultPositions.empty()) {
        LeaveStand();
        SetViewObjectWorldPosition(yard->GetYardPosition(this));
    }
    if (anims) anims->SetTrigger("Idle" + std::to_string(Random::Range(1, 4)));
    return newState;
}

void EntityAnimal::OnTap(bool) {
    if (unit && !animRoutine.IsRunning()) animRoutine = StartRoutine(unit, TapReaction());
}

Routine EntityAnimal::TapReaction() {
    unit->StopWalking();
    if (anims) anims->SetTrigger("Click");
    co_await NextFrame();
    if (unit->appearance) co_await Seconds(unit->appearance->CurrentAnimationTime());
    animRoutine = {};
    Refresh();
}

// ---- View ----

SceneObject* EntityAnimal::ViewObjectInstantiate(const ::EntityData* row) {
    // It stays out of sight until a yard takes it in.
    if (!yard || !row->prefab) return nullptr;
    SceneObject* view = row->prefab->Copy();
    unit = Extensions::GetComponentForced<YardUnit>(view);
    unit->InitManual();
    return unit->GetObject();
}

void EntityAnimal::OnViewEnable() {
    EntityBase::OnViewEnable();
    GameCamera::OnClickEntity.Add(this, &EntityAnimal::PassToYard);
}

void EntityAnimal::OnViewDisable() {
    EntityBase::OnViewDisable();
    GameCamera::OnClickEntity.Remove(this, &EntityAnimal::PassToYard);
    animRoutine.Stop();
    LeaveStand();
    unit = nullptr;
}

SceneObject* EntityAnimal::PassToYard(SceneObject* object, bool isLongPress) {
    bool isForYard = yard && object && object == ViewGameObject() && (isLongPress || PassAllClicksToYard);
    return isForYard ? yard->ViewGameObject().Get() : object;
}
