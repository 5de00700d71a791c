/*
 * Keeps a limited number of cars driving through town. Visibility events maintain the possible
 * targets, and each load clears the cars and starts two routines: one puts the first cars on the
 * roads, the other fills up from InPoint. SpawnUnit enters a car in Existing and listens for its
 * stop; OnStop then gives the car back and wakes the filling routine if it has ended.
 */
#include "sdk/Scripts/Units/CarSpawner.h"

#include <utility>

#include "engine/scene/Pool.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* poolName = "Mobs";

}  // namespace

void CarSpawner::CarLevelSettings::Fields(FieldVisitor& fields) {
    fields("Level", Level)("MaxUnits", MaxUnits);
}

void CarSpawner::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("UnitsOnStart", UnitsOnStart)("Settings", Settings)("Cars", Cars);
    fields("PossibleTargets", PossibleTargets)("InPoint", InPoint)("OutPoint", OutPoint);
}

void CarSpawner::OnWake() {
    Instance.TakeLatest(this);
    EntityBase::OnEntityVisibility.Add(this, &CarSpawner::OnVisible);
    Player::OnBeforeLoad.Add(this, &CarSpawner::OnBeforeLoad);
    Player::OnAfterLoaded.Add(this, &CarSpawner::OnAfterLoaded);
}

void CarSpawner::OnVisible(EntityView* view, bool isVisible) {
    EntityCategory category = view->Entity->EntityData()->Category();
    if (!Extensions::Contains(PossibleTargets, category)) return;
    if (isVisible) {
        Targets.emplace_back(view);
    } else {
        std::erase(Targets, Ref<EntityView>(view));
    }
}

void CarSpawner::OnBeforeLoad(Player*, bool) {
    // The views belong to the town that is about to go; those of the next one report themselves
    // through OnVisible.
    Targets.clear();
}

void CarSpawner::OnAfterLoaded(Player*, bool) {
    Clear();
    Begin();
}

int CarSpawner::CurrentCount() const {
    // The order of the list decides, not the highest level, so entries should ascend. With levels
    // 1, 5 and 10 allowing 2, 4 and 6 cars, a player at level 7 gets 4. One car is allowed if no
    // entry fits.
    int count = 1;
    for (const CarLevelSettings& entry : Settings) {
        if (entry.Level <= Player::Current()->level()) count = entry.MaxUnits;
    }
    return count;
}

void CarSpawner::SetCarsEnabled(bool value) {
    // Setting the same value again does nothing, so a second set of routines isn't started.
    if (value == std::exchange(isEnabled, value)) return;
    value ? Begin() : Clear();
}

void CarSpawner::Begin() {
    StartRoutine(this, InitCarSpawn());
    Respawn();
}

void CarSpawner::Clear() {
    // The routines stop first, so that none brings a new car while the old ones are taken away.
    StopRoutines(this);
    while (!Existing.empty()) {
        Ref<Unit> car = Existing.back();
        Existing.pop_back();
        if (car) Despawn(car);
    }
}

void CarSpawner::Respawn() {
    // One loop at a time: otherwise each car that stops would add another, and cars would come too
    // often.
    if (!routine.IsRunning()) routine = StartRoutine(this, Respanwer());
}

Routine CarSpawner::InitCarSpawn() {
    // Collected before the first wait, so that a change to the roads in the meantime can't upset
    // the loop.
    std::vector<Vector3> places;
    if (auto road = TheRoad::Instance()) {
        for (const auto& [address, cell] : road->Points) places.push_back(cell->PointToWorld3D());
    }
    co_await Seconds(1);
    // Counts attempts, not cars: with 2, they come after one second and after three. Without a
    // road there are none.
    for (int left = places.empty() ? 0 : UnitsOnStart; left > 0; --left) {
        SpawnUnit(Extensions::GetRandom(places));
        co_await Seconds(2);
    }
}

Routine CarSpawner::Respanwer() {
    co_await Seconds(1);
    // Ends once the limit is reached. If a car stops during the wait, Respawn finds the loop still
    // running and this condition notices the gap. An attempt that fails for lack of targets is
    // repeated after the wait.
    while (CommonCount() < CurrentCount()) {
        SpawnUnit();
        co_await Seconds(Random::Range(20.0f, 50.0f));
    }
}

void CarSpawner::SpawnUnit(std::optional<Vector3> position) {
    // Views that outlived their buildings went without a word.
    std::erase(Targets, nullptr);
    // The limit is checked here too, because InitCarSpawn doesn't look at it.
    if (CommonCount() >= CurrentCount() || Targets.empty() || Cars.empty()) return;
    Ref<EntityView> target = Extensions::GetRandom(Targets);
    TownUnit* car = Spawn(GetRandomPrefab());
    // Entered and listened to before it moves, so that a stop is handled from the start.
    Existing.emplace_back(car);
    car->OnStop.Add(this, &CarSpawner::OnStop);
    car->GetObject()->SetPosition(position.value_or(InPoint));
    const GraphNode* node = PathGrid::Active()->Nearest(target->GetObject()->Position());
    // Two goals in order: the road near the building, then the way out.
    car->Move({TheRoad::GetNearestRoadPoint(node), OutPoint});
}

TownUnit* CarSpawner::Spawn(SceneObject* original) {
    Pool* pool = Pools::Get(poolName);
    if (!pool->Template(original->name)) pool->Preload(original, 1);
    auto car = pool->Spawn(original)->GetComponent<TownUnit>();
    car->InitManual();
    return car;
}

SceneObject* CarSpawner::GetRandomPrefab() const {
    return Extensions::GetRandom(Cars);
}

void CarSpawner::Despawn(Unit* car) {
    // Pooled cars are used again, and a listener left on one would be added a second time at its
    // next spawn.
    car->OnStop.Remove(this, &CarSpawner::OnStop);
    Pool* pool = Pools::Find(poolName);
    // A car that no pool takes back is destroyed, so that it doesn't stay in the scene.
    if (!pool || !pool->Despawn(car->GetObject())) Destroy(car->GetObject());
}

void CarSpawner::OnStop(Unit* car) {
    Despawn(car);
    // Frees the place in Existing, without which the loop that Respawn starts could find the limit
    // still reached.
    std::erase(Existing, Ref<Unit>(car));
    Respawn();
}
