#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Database/ComponentFilter.h"
#include "sdk/Scripts/Database/FilterDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTradeZone.h"
#include "sdk/Scripts/Entities/Behaviours/EntityHouse.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapSimple.h"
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
// What is tapped often.
constexpr std::array busyCategories = {EntityCategory::Factory, EntityCategory::Farm, EntityCategory::Yard};
constexpr const char* joyAnims[] = {"Joy1", "Joy2"};
// How high over people their bubbles begin.
constexpr float bubbleHeight = 1;

// Of whom or what somebody there would stand too near for their bubbles to be told apart from far away.
int CountNear(const std::vector<Vector3>& others, const Vector3& place) {
    return int(
        std::ranges::count_if(others, [&](const Vector3& other) { return (other - place).Length() < 2; }));
}

bool IsTappedOften(IMapObject* object) {
    auto* building = dynamic_cast<MapObject*>(object);
    return building && std::ranges::any_of(busyCategories, [building](EntityCategory category) {
               return building->IsPlacing(category);
           });
}

// How much of it somebody would hide there, with the bubble over his head.
int HiddenWork(const Vector3& place) {
    Ref<MapSimple> map = MapSimple::instance();
    return int(std::ranges::count_if(std::array{0.5f, 1.5f, 2.5f}, [&](float height) {
        return std::ranges::any_of(map->GetObjects(map->GroundBehind(place + Vector3(0, height, 0)), 0),
                                   &IsTappedOften);
    }));
}

}  // namespace

void EntityCitizen::InitStatics() {
    Player::OnBeforeLoad.Add(&EntityCitizen::Reset);
    Player::OnAfterLoaded.Add(&EntityCitizen::HandOutQuests);
}

// ---- Where people go ----

bool EntityCitizen::TargetMatch(const EntityBase* entity) {
    if (!Extensions::Contains(possibleCategories, entity->EntityData()->Category())) return false;
    auto* unlockable = dynamic_cast<const EntityDatabase::IUnlockable*>(entity);
    if (unlockable && !dynamic_cast<const EntityHouse*>(entity) && !unlockable->IsRepaired()) return false;
    auto place = entity->GetData<ComponentMapObjectData>();
    return !place || place->GotEntrance();
}

EntityBase* EntityCitizen::GetTarget(EntityBase* previous) {
    std::vector<EntityBase*> buildings = Controller->GetEntities(&TargetMatch);
    if (Quest) return FindWaitingPlace(buildings);
    std::vector<EntityBase*> free = buildings;
    std::erase(free, previous);
    for (EntityCitizen* other : Controller->GetEntities<EntityCitizen>()) {
        // Who is inside is in nobody's way.
        if (other->ViewObject) std::erase(free, other->target.Get());
    }
    return Extensions::GetRandom(free.empty() ? buildings : free);
}

// Where nobody else waits and where he hides least of what is tapped often; of several the nearest.
EntityBase* EntityCitizen::FindWaitingPlace(const std::vector<EntityBase*>& buildings) const {
    std::vector<Vector3> taken, bubbles;
    for (const Ref<EntityCitizen>& other : CurrentCustomers) {
        if (other && other != this) taken.push_back(other->WaitingPlace());
    }
    // Also while their visitors are away.
    for (EntityTradeZone* zone : Controller->GetEntities<EntityTradeZone>())
        taken.push_back(zone->ViewObjectPosition());
    // Or his wish would look like something that is ready there.
    for (EntityCategory category : {EntityCategory::Factory, EntityCategory::Yard}) {
        for (EntityBase* workshop : Controller->GetEntities(category)) {
            if (SceneObject* node = workshop->BubbleNode())
                bubbles.push_back(
                    MapSimple::instance()->GroundBehind(node->Position() - Vector3(0, bubbleHeight, 0)));
        }
    }
    auto drawbacks = [&](EntityBase* building) {
        Vector3 place = GoalAt(building);
        int hidden = HiddenWork(place) + CountNear(bubbles, place) + Map::IsHidden(place);
        return std::tuple(CountNear(taken, place), hidden, (place - ViewObjectPosition()).SquaredLength());
    };
    auto best = std::ranges::min_element(buildings, {}, drawbacks);
    return best == buildings.end() ? nullptr : *best;
}

// Where he stands with his wish, or will.
Vector3 EntityCitizen::WaitingPlace() const {
    return isWaiting || !target ? ViewObjectPosition() : GoalAt(target);
}

// ---- Who has a wish ----

int EntityCitizen::QuestWaitTime() {
    const Player& player = *Player::Current();
    return Truncate(player.Tasks->QuestWaitTime.Evaluate({{"L", player.level()}}));
}

void EntityCitizen::Reset(Player*, bool) {
    nextTimer = 0;
    timer.Stop();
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
    if (!CanTakeQuest()) return;
    Quest = MakeQuest();
    if (Quest) BecomeCustomer();
}

void EntityCitizen::BecomeCustomer() {
    CurrentCustomers.emplace_back(this);
    // He was on his way to somewhere else, or about to be.
    if (!isWaiting) StartMoving();
    OnQuestRemind(this, Quest, true);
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
    Quest = !quest && CanTakeQuest() ? MakeQuest() : quest;
    Quest ? BecomeCustomer() : OnQuestRemind(this, Quest, true);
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
    // Something may have been put down where he waits.
    Map::OnDragFinalize.Add(this, [this](MapObject*) {
        if (isWaiting && Quest) StartMoving();
    });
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
    EntityNPC::Destroy(isClearing, removeViewObject);
}

void EntityCitizen::OnViewEnable() {
    EntityNPC::OnViewEnable();
    StartMoving();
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

// ---- Saves ----

bool EntityCitizen::IsSaved() const {
    // Wishes written by hand are handed out again anyway.
    return EntityNPC::IsSaved() || (Quest && Quest->complex() != QuestComplexity::Premade);
}

JsonObject EntityCitizen::Serialize() {
    JsonObject record = EntityNPC::Serialize();
    if (record && Quest) {
        Vector3 place = WaitingPlace();
        record.Set("x", place.x);
        record.Set("z", place.z);
    }
    return record;
}

void EntityCitizen::Deserialize(const JsonObject& record) {
    EntityNPC::Deserialize(record);
    isWaiting = Quest != nullptr;
    if (isWaiting && GetPlayer()->IsCurrent()) CurrentCustomers.emplace_back(this);
}

// ---- Walks ----

void EntityCitizen::CancelMoving() {
    MapObject* dragged = Map::instance()->CurrenltyDragged();
    if (dragged && target && dragged->Entity() == target) StartMoving();
}

SceneObject* EntityCitizen::ShowWish() {
    // It has gone inside.
    if (!ViewObject && target) return target->ViewGameObject();
    OnQuestRemind(this, Quest, false);
    // Near by, or he would be gone before the player reaches him.
    if (!unit || !unit->Move(Map::FindFreeGround(ViewObjectPosition()))) StandAndWait();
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
    isWaiting = Quest != nullptr;
    if (!isWaiting) target = nullptr;
    if (!unit || !unit->appearance) return;
    const auto& states = unit->appearance->IdleAnimationStates();
    if (!states.empty()) PlayHello(Extensions::GetRandom(states));
}

// He waits here, and nothing was built here.
bool EntityCitizen::CanStay() const {
    Vector3 here = ViewObjectPosition();
    return isWaiting && Quest && (Map::FindFreeGround(here) - here).Length() < 0.1f;
}

Vector3 EntityCitizen::GoalAt(EntityBase* building) const {
    auto place = building->GetData<ComponentMapObjectData>();
    Vector3 goal =
        place && place->GotEntrance() ? place->PreEntrancePosition() : building->ViewObjectPosition();
    if (!place || !Quest) return goal;
    // With a wish it waits beside the building.
    if (place->GotEntrance()) return Map::FindFreeGround(goal);
    Vector3 size = place->MapSize() + Vector3(1, 0, 1);
    float along = Random::Range(-0.5f, 0.5f), side = Random::Range(0, 2) ? 0.5f : -0.5f;
    return Map::FindFreeGround(goal + (Random::Range(0, 2) ? Vector3(along * size.x, 0, side * size.z)
                                                           : Vector3(side * size.x, 0, along * size.z)));
}

void EntityCitizen::StartMoving(EntityBase* newTarget) {
    if (!unit || CurrentEntityState() == EntityState::IDLE) return;
    if (CanStay()) {
        StandAndWait();
    } else {
        isWaiting = false;
        Halt();
        target = newTarget && !Quest ? newTarget : GetTarget(target);
        Walk();
    }
    if (Quest && ViewObject) OnQuestRemind(this, Quest, true);
}

void EntityCitizen::Walk() {
    if (!target) return unit->MoveAroundGlobal(ViewObjectWorldPosition(), {2, 2});
    auto place = target->GetData<ComponentMapObjectData>();
    std::vector<Vector3> way{GoalAt(target)};
    if (!Quest && place && place->GotEntrance()) way.push_back(place->EntrancePosition());
    // He may be there already.
    if (!unit->Move(way)) StandAndWait();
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
    if (Quest || !IsAtDoor()) return StandAndWait();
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
