#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Drawing/SortingGroupSorter.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Units/UnitPathMono.h"

namespace {

constexpr int placeTries = 5;
// Squared.
constexpr float animalDistance = 0.8f;

}  // namespace

void EntityYard::Init() {
    EntityBase::Init();
    UnitType = FilterValues::GetValue<const ::EntityData*>(EntityData(), "animal");
    if (!UnitType) Log::Error("EntityYard lacks FilterValues with 'animal' param");
    MinUnits = FilterValues::GetValue(EntityData(), "min", 0);
    MaxUnits = FilterValues::GetValue(EntityData(), "max", 0);
    Map = GetData<ComponentMapObjectData>();
    if (Map) YardSize = Extensions::xz(Map->MapSize());
    Anim = GetData<ComponentAnimatorData>();
}

void EntityYard::Start() {
    EntityBase::Start();
    if (!UnitType) return;
    for (int missing = MinUnits - int(Units.size()); missing > 0; --missing) {
        auto* animal =
            dynamic_cast<EntityAnimal*>(EntityBase::Create(UnitType, ViewObjectPosition(), 0, Controller));
        if (animal) UnitAdd(animal, true);
    }
    // Those whose yard is gone come home.
    for (EntityAnimal* animal : Controller->GetEntities<EntityAnimal>(UnitType)) {
        if (!animal->Yard()) UnitAdd(animal, false);
    }
}

// As many animals as came with it go with it, or yards would be bought for them and sold again. The others
// stay, out of sight, until another yard takes them in.
void EntityYard::Destroy(bool isClearing, bool removeViewObject) {
    if (!isClearing) {
        int leaving = MinUnits;
        for (const Ref<EntityAnimal>& animal : std::vector(Units)) {
            if (!animal) continue;
            if (leaving-- > 0) {
                Controller->TakeDown(animal, false);
                continue;
            }
            UnitRemove(animal);
            animal->ViewObjectDestroy();
            animal->SetParent(nullptr);
            animal->SetYard(nullptr);
        }
    }
    EntityBase::Destroy(isClearing, removeViewObject);
}

// ---- Its animals ----

bool EntityYard::UnitExist(const EntityAnimal* animal) const {
    return Extensions::Contains(Units, animal);
}

void EntityYard::UnitAdd(EntityAnimal* animal, bool) {
    if (!animal || UnitExist(animal) || !HasRoom()) return;
    if (animal->Yard()) animal->Yard()->UnitRemove(animal);
    Units.emplace_back(animal);
    // It is placed anew each time, so saves needn't follow its steps.
    animal->HoldSavedPosition(true);
    animal->SetParent(this);
    animal->SetYard(this);
    animal->jobs->OnProduceBegin.Add(this, &EntityYard::DidFed);
    animal->jobs->OnProduceFinish.Add(this, &EntityYard::DidProduce);
    if (Anim) animal->jobs->OnProduceEnqueue.Add(this, &EntityYard::UpdateAnimation);
    if (ViewObject) Show(animal);
}

void EntityYard::UnitRemove(EntityAnimal* animal) {
    animal->LeaveStand();
    animal->jobs->OnProduceBegin.Remove(this, &EntityYard::DidFed);
    animal->jobs->OnProduceFinish.Remove(this, &EntityYard::DidProduce);
    animal->jobs->OnProduceEnqueue.Remove(this, &EntityYard::UpdateAnimation);
    std::erase(Units, animal);
}

void EntityYard::DidFed(ComponentJobQueueData* queue, SharedJob job) {
    UpdateAnimation(queue, job);
    OnFed(static_cast<EntityAnimal*>(queue->Entity().Get()));
}

void EntityYard::DidProduce(ComponentJobQueueData* queue, SharedJob job) {
    UpdateAnimation(queue, job);
    OnProduce(static_cast<EntityAnimal*>(queue->Entity().Get()), job);
}

void EntityYard::UpdateAnimation(ComponentJobQueueData*, SharedJob) {
    bool isBusy = std::ranges::any_of(
        Units, [](const Ref<EntityAnimal>& animal) { return animal && animal->jobs->GotJob(); });
    if (Anim) Anim->SetBool("on", isBusy);
}

// ---- Places ----

const UnitPath* EntityYard::GetPath() {
    pathData = GetViewComponentInChildren<UnitPathMono>();
    return pathData ? &pathData->Path : nullptr;
}

bool EntityYard::IsCrowded(const Vector3& point, const EntityAnimal* except) const {
    return std::ranges::any_of(Units, [&](const Ref<EntityAnimal>& animal) {
        return animal && animal != except &&
               (animal->ViewObjectWorldPosition() - point).SquaredLength() < animalDistance;
    });
}

Vector3 EntityYard::GetYardPosition(EntityAnimal* except) {
    const UnitPath* path = GetPath();
    std::vector<UnitPathPosition*> stands;
    if (path) {
        for (const Ref<UnitPathPosition>& stand : pathData->DefaultPositions) {
            if (stand && (!stand->IsOccupied || (except && stand == except->idlePosition))) {
                stands.push_back(stand);
            }
        }
    } else if (ViewObject) {
        for (UnitPathPosition* stand : ViewGameObject()->GetComponentsInChildren<UnitPathPosition>()) {
            if (!stand->IsOccupied) stands.push_back(stand);
        }
    }
    if (!stands.empty()) {
        UnitPathPosition* stand = Extensions::GetRandom(stands);
        if (except) except->LeaveStand();
        stand->IsOccupied = true;
        if (except) except->idlePosition = stand;
        SceneObject* view = except ? except->ViewGameObject() : nullptr;
        if (view) view->SetLocalScale(stand->GetObject()->LocalScale());
        return stand->Center();
    }
    if (path && !path->IsEmtpy()) {
        Vector3 point;
        for (int i = 0; i < placeTries; ++i) {
            point = path->GetRandom()->GetRandomPoint(false);
            if (!IsCrowded(point, except)) break;
        }
        return point;
    }
    return ViewObjectWorldPosition() + Extensions::RandomXZ(YardSize, -0.4f, 0.4f);
}

// ---- View ----

void EntityYard::OnViewEnable() {
    EntityBase::OnViewEnable();
    for (const Ref<EntityAnimal>& animal : Units) {
        if (animal) Show(animal);
    }
    // Each of those at work walks on from where it stands now, or they would all meet at one place.
    for (const Ref<EntityAnimal>& animal : Units) {
        if (animal && animal->jobs->GotJob()) animal->Refresh();
    }
    Extensions::GetComponentForced<SortingGroupSorter>(ViewObject->ChildNode());
    UpdateAnimation(nullptr, nullptr);
}

void EntityYard::Show(EntityAnimal* animal) {
    if (animal->ViewObjectCreate()) animal->SetViewObjectWorldPosition(GetYardPosition(animal));
}

// ---- Saves ----

JsonObject EntityYard::Serialize() {
    JsonObject record = EntityBase::Serialize();
    JsonArray ids;
    for (const Ref<EntityAnimal>& animal : Units) {
        if (animal && animal->Yard() == this) ids.Add(animal->ID());
    }
    record.Set("un", ids);
    return record;
}

void EntityYard::AfterDeserialize(const JsonObject& record) {
    EntityBase::AfterDeserialize(record);
    for (const auto& id : JSONHelper::Get(record, "un", JsonArray())) {
        auto number = Extensions::Cast<std::uint16_t>(id, 0);
        if (Controller->IsAwaited(number)) Unknown.Keep("un", id);
        UnitAdd(dynamic_cast<EntityAnimal*>(Controller->GetEntityByID(number).Get()), false);
    }
}
