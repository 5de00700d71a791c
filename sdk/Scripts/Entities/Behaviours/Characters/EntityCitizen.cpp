#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"

#include <algorithm>
#include <array>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Database/ComponentFilter.h"
#include "sdk/Scripts/Database/FilterDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr std::array possibleCategories = {EntityCategory::None, EntityCategory::Factory,
                                           EntityCategory::House, EntityCategory::Administration};
constexpr const char* joyAnims[] = {"Joy1", "Joy2"};

}  // namespace

void EntityCitizen::InitStatics() {
    Player::OnBeforeLoad.Add(&EntityCitizen::Reset);
    Player::OnAfterLoaded.Add(&EntityCitizen::HandOutQuests);
    EntityBase::OnEntityCreate.Add(&EntityCitizen::OnCreated);
    EntityBase::OnEntityDestroy.Add(&EntityCitizen::OnDestroyed);
}

// ---- Where people go ----

bool EntityCitizen::TargetMatch(const EntityBase* entity) {
    if (!Extensions::Contains(possibleCategories, entity->EntityData()->Category())) return false;
    auto* unlockable = dynamic_cast<const EntityDatabase::IUnlockable*>(entity);
    if (unlockable && !dynamic_cast<const EntityHouse*>(entity) && !unlockable->IsRepaired()) return false;
    auto place = entity->GetData<ComponentMapObjectData>();
    return !place || place->GotEntrance();
}

void EntityCitizen::OnCreated(EntityBase* entity) {
    if (TargetMatch(entity)) freeTargets.emplace_back(entity);
}

void EntityCitizen::OnDestroyed(EntityBase* entity, bool isClearing) {
    if (!isClearing) std::erase(freeTargets, entity);
}

void EntityCitizen::SetTarget(EntityBase* value) {
    if (target == value) return;
    targetPrevious = target;
    target = value;
}

// Some have places of their own, to which nobody else goes.
void EntityCitizen::FreeTarget() {
    if (target && TargetMatch(target)) freeTargets.push_back(target);
}

void EntityCitizen::GetTarget(EntityBase* previous) {
    // A friend's town has buildings of its own.
    std::vector<EntityBase*> own;
    for (const Ref<EntityBase>& building : freeTargets) {
        if (building && building->Controller == Controller) own.push_back(building);
    }
    SetTarget(Extensions::GetRandom(own));
    if (targetPrevious) freeTargets.push_back(targetPrevious);
    if (!target || target == previous)
        SetTarget(Extensions::GetRandom(Controller->GetEntities(&TargetMatch)));
    auto taken = std::ranges::find(freeTargets, target);
    if (taken != freeTargets.end()) freeTargets.erase(taken);
    if (previous) freeTargets.emplace_back(previous);
}

// ---- Who has a wish ----

int EntityCitizen::QuestWaitTime() {
    const Player& player = *Player::Current();
    return Truncate(player.Tasks->QuestWaitTime.Evaluate({{"L", player.level()}}));
}

void EntityCitizen::Reset(Player*, bool) {
    nextTimer = 0;
    timer.Stop();
    freeTargets.clear();
}

void EntityCitizen::HandOutQuests(Player* player, bool) {
    if (!player->IsCurrent()) return;
    std::vector<EntityCitizen*> citizens = player->Entities->GetEntities<EntityCitizen>();
    Extensions::Shuffle(citizens);
    for (EntityCitizen* citizen : citizens) citizen->TakeQuest();
}

void EntityCitizen::StartTimer() {
    if (nextTimer < 1) nextTimer = Clocks::time + QuestWaitTime();
    Ref<Player> player = Player::Current();
    if (!timer.IsRunning() && player->GetObject()->IsActiveInScene()) timer = StartRoutine(player, doTimer());
}

Routine EntityCitizen::doTimer() {
    co_await NextFrame();
    while (true) {
        while (Clocks::time < nextTimer) {
            co_await Seconds(1);
            nextTimer = Clocks::Limited(nextTimer, QuestWaitTime());
        }
        std::vector<EntityCitizen*> free = Player::Current()->Entities->GetEntities<EntityCitizen>(
            [](EntityBase* entity) { return static_cast<EntityCitizen*>(entity)->CanTakeQuest(); });
        if (!free.empty()) Extensions::GetRandom(free)->TakeQuest();
        if (free.empty() || int(CurrentCustomers.size()) >= MaxCustomers) break;
        // From when it was due, so that a long absence is made up for.
        nextTimer = nextTimer + QuestWaitTime();
        co_await NextFrame();
    }
    nextTimer = 0;
}

bool EntityCitizen::CanTakeQuest() const {
    return CurrentEntityState() != EntityState::IDLE && !Quest &&
           int(CurrentCustomers.size()) < MaxCustomers && GetPlayer()->IsCurrent();
}

void EntityCitizen::TakeQuest() {
    if (CanTakeQuest()) GiveQuest(nullptr);
}

SharedQuest EntityCitizen::MakeQuest() {
    return GetPlayer()->Tasks->AddRequest(MainGenerator());
}

void EntityCitizen::LeaveCustomers() {
    std::erase(CurrentCustomers, this);
}

void EntityCitizen::GiveQuest(const SharedQuest& quest) {
    if (Quest) GetPlayer()->Tasks->QuestCancel(std::exchange(Quest, nullptr));
    LeaveCustomers();
    if (!quest && !CanTakeQuest()) return OnQuestRemind(this, nullptr, true);
    Quest = quest ? quest : MakeQuest();
    if (!Quest) return;
    CurrentCustomers.emplace_back(this);
    OnQuestRemind(this, Quest, true);
}

void EntityCitizen::CompleteQuest() {
    EntityNPC::CompleteQuest();
    LeaveCustomers();
    StartTimer();
}

void EntityCitizen::TakeReward() {
    EntityNPC::TakeReward();
    if (!ViewObject) return;
    pauseRoutine.Stop();
    pauseRoutine = StartRoutine(ViewObject, Joy());
}

Routine EntityCitizen::Joy() {
    if (!unit) co_return;
    Halt();
    if (unit->appearance) unit->appearance->TriggerState(joyAnims[Random::Range(0, 2)]);
    co_await Seconds(5);
    MoveStart();
}

// ---- Life ----

void EntityCitizen::Init() {
    EntityNPC::Init();
    IsTemporary = true;
    if (map) map->IsClickableSet(this, true, 5);
    if (Ref<GameCamera> camera = GameCamera::instance())
        camera->onDragCellProgress.Add(this, &EntityCitizen::CancelMoving);
    auto* filter = Filter::GetLocals<FilterDatabaseLocalData>(EntityData());
    if (!filter) return Log::Error("EntityCustomer must have filter of type FilterDatabase");
    for (const DatabaseEntry* entry : filter->entries)
        generators.push_back(dynamic_cast<const TaskData*>(entry));
}

void EntityCitizen::Start() {
    EntityNPC::Start();
    TakeQuest();
}

void EntityCitizen::Destroy(bool isClearing, bool removeViewObject) {
    moveOutTimer.Stop();
    LeaveCustomers();
    if (!isClearing) FreeTarget();
    EntityNPC::Destroy(isClearing, removeViewObject);
}

void EntityCitizen::OnViewEnable() {
    EntityNPC::OnViewEnable();
    StartMoving();
    // Whoever taps a person before a building means the person.
    ViewGameObject()->layer = LayersManager::clickerLayer;
}

void EntityCitizen::OnViewDisable() {
    FreeTarget();
    EntityNPC::OnViewDisable();
}

void EntityCitizen::OnAfterStateChanged(EntityState newState) {
    if (!ViewObject || IsInitializing()) return;
    if (newState == EntityState::IDLE) {
        MoveStop();
        CancelQuest();
        return;
    }
    StartMoving();
    if (GetPlayer()->Loaded()) TakeQuest();
}

// ---- Walks ----

void EntityCitizen::CancelMoving() {
    MapObject* dragged = Map::instance()->CurrenltyDragged();
    if (dragged && target && dragged->Entity() == target) StartMoving();
}

SceneObject* EntityCitizen::ShowWish() {
    // It has gone inside.
    if (!ViewObject && target) return target->ViewGameObject();
    OnQuestRemind(this, Quest, true);
    return ViewGameObject();
}

void EntityCitizen::MoveStart() {
    if (unit && !unit->IsMoving) StartMoving(target);
}

void EntityCitizen::MoveStop() {
    pauseRoutine.Stop();
    Halt();
}

void EntityCitizen::TutorialMoveEnd() {
    if (CurrentEntityState() != EntityState::IDLE) MoveStart();
}

void EntityCitizen::PlayHello(const std::string& animation) {
    if (!ViewObject || !ViewGameObject()->IsActiveInScene()) return;
    pauseRoutine.Stop();
    pauseRoutine = StartRoutine(ViewObject, Hello(animation));
}

Routine EntityCitizen::Hello(std::string animation) {
    if (!unit || !unit->appearance) co_return;
    Halt();
    unit->appearance->TriggerState(animation);
    co_await unit->appearance->WaitForAnim(false);
    if (!unit->IsPaused) MoveStart();
}

void EntityCitizen::StandAndWait() {
    if (!unit || !unit->appearance) return;
    const auto& states = unit->appearance->IdleAnimationStates();
    if (!states.empty()) PlayHello(Extensions::GetRandom(states));
}

Vector3 EntityCitizen::GoalAt(EntityBase* building) const {
    auto place = building->GetData<ComponentMapObjectData>();
    Vector3 middle = building->ViewObjectPosition();
    if (place && place->GotEntrance()) return place->PreEntrancePosition();
    if (!place || !Quest) return middle;
    // With a wish it waits beside the building.
    Vector3 size = place->MapSize() + Vector3(1, 0, 1);
    float along = Random::Range(-0.5f, 0.5f), side = Random::Range(0, 2) ? 0.5f : -0.5f;
    return middle + (Random::Range(0, 2) ? Vector3(along * size.x, 0, side * size.z)
                                         : Vector3(side * size.x, 0, along * size.z));
}

void EntityCitizen::StartMoving(EntityBase* newTarget) {
    if (!unit || CurrentEntityState() == EntityState::IDLE) return;
    if (newTarget) {
        SetTarget(newTarget);
    } else {
        GetTarget(targetPrevious ? nullptr : target.Get());
    }
    if (target) {
        auto place = target->GetData<ComponentMapObjectData>();
        std::vector<Vector3> way{GoalAt(target)};
        if (!Quest && place && place->GotEntrance()) way.push_back(place->EntrancePosition());
        if (!unit->Move(way)) StandAndWait();
    } else {
        unit->MoveAroundGlobal(ViewObjectWorldPosition(), {2, 2});
    }
    if (Quest && ViewObject) OnQuestRemind(this, Quest, true);
}

// Somebody may have stood in the way.
bool EntityCitizen::IsAtDoor() const {
    auto place = target ? target->GetData<ComponentMapObjectData>() : nullptr;
    return !place || !place->GotEntrance() ||
           (place->EntrancePosition() - ViewObjectPosition()).SquaredLength() < 1;
}

void EntityCitizen::OnStop(Unit* stopped) {
    if (stopped && stopped->IsMoving) return;
    EntityNPC::OnStop(stopped);
    if (Quest || !IsAtDoor()) {
        SetTarget(nullptr);
        return StandAndWait();
    }
    Ref<Player> player = GetPlayer();
    if (player->GetObject()->IsActiveInScene()) moveOutTimer = StartRoutine(player, exitBuildingTimer());
}

// It goes inside for a while.
Routine EntityCitizen::exitBuildingTimer() {
    co_await NextFrame();
    ViewObjectDestroy();
    co_await Seconds(Random::Range(9.0f, 20.0f));
    MapObject* dragged = Map::instance()->CurrenltyDragged();
    if (target && !(dragged && dragged->Entity() == target)) {
        auto place = target->GetData<ComponentMapObjectData>();
        SetViewObjectPosition(place && place->GotEntrance() ? place->PreEntrancePosition()
                                                            : target->ViewObjectPosition());
    }
    ViewObjectCreate();
}
