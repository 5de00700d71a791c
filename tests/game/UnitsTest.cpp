#include <doctest/doctest.h>

#include <set>

#include "engine/motion/Skeleton.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/Town/Vehicles/Airplane.h"
#include "game/Scripts/Town/Vehicles/Boat.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Units/CarSpawner.h"
#include "sdk/Scripts/Units/CitizenSpawner.h"
#include "sdk/Scripts/Units/NavAgent.h"
#include "sdk/Scripts/Units/RoadPathModifier.h"
#include "sdk/Scripts/Units/TownUnit.h"
#include "sdk/Scripts/Units/UnitAppearance2DCar.h"
#include "sdk/Scripts/Units/UnitAppearance2DCarSkeleton.h"
#include "tests/game/TestTown.h"

namespace {

template <class T>
T* Put(const Vector3& place, SceneObject* parent = nullptr) {
    SceneObject* object = Scenes::Active()->AddObject("Test");
    object->SetPosition(place);
    if (parent) object->SetParent(parent);
    return object->AddComponent<T>();
}

// A unit that finds its way, and how often it has stopped.
struct Walker {
    explicit Walker(const Vector3& place) {
        SceneObject* object = Scenes::Active()->AddObject("Walker");
        object->SetPosition(place);
        object->AddComponent<NavAgent>();
        unit = object->AddComponent<TownUnit>();
        unit->MoveAroundWithNavigator = true;
        listening = unit->OnStop.Subscribe([this](Unit*) { ++stops; });
    }
    Vector3 Place() const { return unit->GetObject()->Position(); }

    Ref<TownUnit> unit;
    int stops = 0;
    Subscription listening;
};

struct Way {
    UnitPathPosition *a, *b, *c;
    UnitPath path;

    Way()
        : a(Put<UnitPathPosition>({1, 0, 1})),
          b(Put<UnitPathPosition>({4, 0, 1})),
          c(Put<UnitPathPosition>({4, 0, 4})) {}
    void Join(UnitPathPosition* from, UnitPathPosition* to, UnitPath::TransitionType type) {
        UnitPath::Transition way;
        way.Start = from;
        way.End = to;
        way.Type = type;
        path.WalkPath.push_back(way);
    }
};

}  // namespace

TEST_CASE_FIXTURE(TestTown, "A unit walks around buildings, through all its points, and stops once") {
    const MapObject* house = nullptr;
    for (const MapObject* object : MapObject::ObjectList()) {
        if (object->IsOf(EntityCategory::House)) house = object;
    }
    REQUIRE(house);
    Vector3 middle = house->GetObject()->Position();
    Vector3 aside(house->MapSize().x / 2 + 1.5f, 0, 0), ahead(0, 0, house->MapSize().z / 2 + 1.5f);
    Walker walker(middle - aside);
    bool isOutside = true;
    CHECK(walker.unit->Move({middle + aside, middle + ahead}));
    for (int i = 0; i < 1500 && walker.stops == 0; ++i) {
        Frames(1);
        GraphNode* node = PathGrid::Active()->At(walker.Place());
        isOutside &= node && node->mapObject != house;
    }
    CHECK(isOutside);
    CHECK(Vector3::Distance(walker.Place(), middle + ahead) < 1);
    Frames(10);
    CHECK(walker.stops == 1);
    // Others see that it stands.
    CHECK(walker.unit->MoveVector == Vector3());
}

TEST_CASE_FIXTURE(TestTown, "A unit without a way hears that its walk is over") {
    Walker walker({20.5f, 0, 20.5f});
    for (GraphNode* node : Map::GetNodes({{10.5f, 0, 10.5f}, {3, 1, 3}})) node->SetWalkable(false);
    GraphNode* island = PathGrid::Active()->At(Vector3(10.5f, 0, 10.5f));
    island->SetWalkable(true);
    const std::uint32_t mainland = PathGrid::Active()->At(walker.Place())->Area();
    CHECK(island->Area() != mainland);
    CHECK(PathGrid::Active()->At(Vector3(18.5f, 0, 20.5f))->Area() == mainland);
    CHECK(walker.unit->Move(Vector3(10.5f, 0, 10.5f)));
    Frames(5);
    CHECK(walker.stops == 1);
    CHECK_FALSE(walker.unit->IsMoving);
}

TEST_CASE_FIXTURE(TestTown, "Whoever hears of a stop may stop the unit again, or send it on") {
    Unit* unit = Put<Unit>({5, 0, 5});
    int stops = 0;
    unit->OnStop.Add(unit, [&](Unit* stopped) {
        if (++stops > 1) return;
        stopped->StopWalking();
        stopped->Move(Vector3(7, 0, 5));
    });
    unit->Move(Vector3(6, 0, 5));
    Frames(40);
    CHECK(stops == 1);
    CHECK(unit->IsWalking());
    Frames(200);
    CHECK(stops == 2);
    CHECK(Vector3::Distance(unit->GetObject()->Position(), {7, 0, 5}) < 0.6f);
}

TEST_CASE_FIXTURE(TestTown, "Two units that meet make way on different sides") {
    Walker left({5, 0, 5}), right({6, 0, 5});
    left.unit->MoveVector = {1, 0, 0};
    right.unit->MoveVector = {-1, 0, 0};
    Frames(1);
    CHECK(left.unit->DoLocalAvoidance());
    CHECK(right.unit->DoLocalAvoidance());
    CHECK(left.Place().z * right.Place().z != 25);
    CHECK((left.Place().z - 5) * (right.Place().z - 5) < 0);
    CHECK_FALSE(left.unit->CheckFree({6, 0, 5.2f}));
    CHECK(left.unit->CheckFree({8, 0, 5}));
}

TEST_CASE_FIXTURE(TestTown, "Whom a damaged record puts beyond the world holds up nobody") {
    for (float x : {1e14f, -1e14f}) {
        Walker lost({x, 0, 0});
        Frames(1);
        CHECK(lost.unit->GetNeighbours().size() == 1);
    }
}

TEST_CASE_FIXTURE(TestTown, "A unit that is made from a look waits until it is switched on") {
    auto* unit = Unit::Create<TownUnit>(Content::Template("sheep_look"));
    auto isListed = [&] { return std::ranges::count(TownUnit::Units, Ref<Unit>(unit)) == 1; };
    CHECK(unit->appearance);
    CHECK(unit->bubbleNode);
    CHECK_FALSE(isListed());
    int enabled = 0;
    unit->OnThisEnabled.Add(unit, [&] { ++enabled; });
    unit->SetEnabled(true);
    CHECK(isListed());
    CHECK(enabled == 1);
    unit->SetEnabled(false);
    CHECK_FALSE(isListed());
    // Marked as moving, though nothing moves it.
    unit->SetEnabled(true);
    int stops = 0;
    unit->OnStop.Add(unit, [&](Unit*) { ++stops; });
    unit->IsMoving = true;
    unit->Stop();
    unit->Stop();
    CHECK(stops == 1);
}

TEST_CASE_FIXTURE(TestTown, "Where a walk path leads depends on how its places are joined") {
    using Type = UnitPath::TransitionType;
    Way way;
    way.Join(way.a, way.b, Type::MoveAlong);
    // Not straight back.
    CHECK(way.path.GetNext(way.b, way.a) == nullptr);
    way.Join(way.b, way.c, Type::OneWay);
    CHECK(way.path.GetNext(way.b, way.a) == way.c);
    CHECK(way.path.GetConnections(way.c, way.b).empty());
    way.Join(way.a, way.b, Type::Normal);
    CHECK(way.path.GetConnections(way.b, way.a) == std::vector{way.c, way.a});
    CHECK(way.path.GetNearest({3, 0, 0}) == way.b);
}

TEST_CASE_FIXTURE(TestTown, "A unit on a walk path turns back at its end, wherever its parent stands") {
    Way way;
    way.Join(way.a, way.b, UnitPath::TransitionType::OneWay);
    SceneObject* yard = Scenes::Active()->AddObject("Yard");
    yard->SetPosition({3, 0, 0});
    Unit* unit = Put<Unit>({1, 0, 1}, yard);
    unit->MoveAround(&way.path);
    std::set<UnitPathPosition*> visited;
    for (int i = 0; i < 60 * 60 && visited.size() < 3; ++i) {
        Frames(1);
        UnitPathPosition* at = way.path.GetOverlapping(unit->GetObject()->Position());
        if (at == way.b) visited.insert(at);
        if (at == way.a && visited.contains(way.b)) visited.insert({at, nullptr});
    }
    CHECK(visited.size() == 3);
}

TEST_CASE_FIXTURE(TestTown, "Who strolls turns back before a house, but not within it") {
    Player::Current()->Entities->BeforeDeserialize();
    EntityBase* house = EntityBase::Create(EntityDatabase::instance()->Item("house_1"), {12, 0, 19}, 0,
                                           Player::Current()->Entities);
    Frames(60);
    auto* west = Put<UnitPathPosition>({9.5f, 0, 19});
    auto* east = Put<UnitPathPosition>({14.5f, 0, 19});
    UnitPath path;
    path.WalkPath.emplace_back().Start = west;
    path.WalkPath.back().End = east;
    for (bool isWithin : {false, true}) {
        CAPTURE(isWithin);
        Unit* unit = Put<Unit>({9.5f, 0, 19}, isWithin ? house->ViewGameObject().Get() : nullptr);
        unit->MoveAround(&path, east);
        bool isInside = false, hasPassed = false, isBack = false;
        for (int i = 0; i < 60 * 60; ++i) {
            Frames(1);
            float x = unit->GetObject()->Position().x;
            isInside |= x > 11 && x < 13;
            hasPassed |= x > 14;
            isBack |= i > 300 && x < 10.1f;
        }
        CHECK(isInside == isWithin);
        CHECK(hasPassed == isWithin);
        CHECK(isBack);
    }
}

TEST_CASE_FIXTURE(TestTown, "A car shows one of four views") {
    auto* car = Put<UnitAppearance2DCar>({5, 0, 5});
    Vector3 right = car->Right, up = car->Up, place = car->GetObject()->Position();
    struct Row {
        float right, up;
        bool isDown, isReverted;
    };
    for (Row row :
         {Row{-1, -1, true, false}, {1, -1, true, true}, {1, 1, false, false}, {-1, 1, false, true}}) {
        car->TurnToward(place + right * row.right + up * row.up);
        CHECK(car->IsDown == row.isDown);
        CHECK(car->Reverted() == row.isReverted);
    }
}

TEST_CASE_FIXTURE(TestTown,
                  "A car may be a skeleton that drives and stands, seen from the front or from behind") {
    SceneObject* object = Scenes::Active()->AddObject("Car");
    object->SetPosition({5, 0, 5});
    auto* skeleton = object->AddComponent<Skeleton>();
    skeleton->data = Content::Find<SkeletonData>("tourist_man_skeleton");
    skeleton->Initialize();
    auto* car = object->AddComponent<UnitAppearance2DCarSkeleton>();
    CHECK(Content::ReadFields(
        *car, "AnimFwdMove walk\nAnimFwdIdle Idle\nAnimBackMove Joy1\nAnimBackIdle Wait", "car"));
    // By which an animator would know it.
    CHECK(car->AnimFwdMove.Hash() == StringHashed("walk").Hash());
    std::string seen;
    for (float up : {-1.0f, 1.0f}) {
        car->OnMove(object->Position() + car->Up * up, 1);
        seen += skeleton->AnimationName() + " ";
        car->OnStop();
        seen += skeleton->AnimationName() + " ";
    }
    CHECK(seen == "walk Idle Joy1 Wait ");
}

TEST_CASE_FIXTURE(TestTown, "A boat sails out and home, and a loaded town finds it at its pier") {
    SceneObject* object = Scenes::Active()->AddObject("Boat");
    object->SetActive(false);
    auto* route = Put<BezierPath>({});
    for (float x : {0.0f, 10.0f, 20.0f, 30.0f, 40.0f}) {
        SceneObject* node = Scenes::Active()->AddObject("Node");
        node->SetPosition({x, 0, 60});
        route->nodes.emplace_back(node);
    }
    auto* collider = object->AddComponent<BoxCollider>();
    auto* boat = object->AddComponent<Boat>();
    boat->path = route;
    boat->tiltPivot = boat->wigglePivot = Scenes::Active()->AddObject("Model");
    object->SetActive(true);
    CHECK(object->Position() == Vector3(0, 0, 60));
    CHECK_FALSE(boat->available);
    Frames(1);
    Player::OnLoaded(Player::Current(), false);
    CHECK(object->Position() == Vector3(40, 0, 60));

    std::string log;
    auto listening = boat->onReturn.Subscribe([&] { log += "home "; });
    boat->Send([&] { log += "told"; });
    // Thirty of the forty units count, both ways.
    CHECK(boat->ReturnTime == Clocks::time + 2 * (6 + 15));
    float farthest = 40;
    bool isTouchable = false;
    for (int i = 0; i < 16 * 60 && log.empty(); ++i) {
        Frames(1);
        farthest = std::min(farthest, object->Position().x);
        isTouchable |= log.empty() && collider->IsEnabled();
    }
    CHECK_FALSE(isTouchable);
    CHECK(farthest < 0.5f);
    CHECK(log == "home told");
    CHECK(boat->available);
    CHECK(collider->IsEnabled());
    CHECK(boat->ReturnTime == -1);

    boat->Send();
    Frames(120);
    Player::OnLoaded(Player::Current(), false);
    Frames(60);
    CHECK(boat->available);
    CHECK(object->Position() == Vector3(40, 0, 60));
    CHECK(collider->IsEnabled());
}

TEST_CASE_FIXTURE(TestTown,
                  "An airplane that is summoned late flies the rest of its route, with turning propellers") {
    // Nobody else has anything to do there.
    Player::Current()->Entities->GetEntity<EntityTrader>()->SetIsRepaired(true);
    Airplane& plane = *Airplane::instance();
    Quaternion still = plane.propellers[0]->LocalRotation();
    for (auto [skipped, first] : {std::pair(2, 2), {4, 3}}) {
        plane.GetObject()->SetPosition((*plane.path)[0]);
        plane.available = false;
        plane.Summon({}, skipped);
        CHECK(plane.GetObject()->Position() == (*plane.path)[first]);
    }
    Frames(30);
    CHECK_FALSE(plane.propellers[0]->LocalRotation() == still);
    plane.Summon({}, 1);
    Frames(20 * 60);
    CHECK(plane.available);
    CHECK(Vector3::Distance(plane.GetObject()->Position(), (*plane.path)[4]) < 0.1f);
    still = plane.propellers[0]->LocalRotation();
    Frames(10);
    CHECK(plane.propellers[0]->LocalRotation() == still);
}

TEST_CASE_FIXTURE(TestTown, "Cars drive on the right side of a road") {
    auto* lane = Put<RoadPathModifier>({});
    RoadPathModifier::Points path{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}};
    RoadPathModifier::Points moved{{0, 0, 0}, {0, 0.2f, -0.5f}, {1, 0.2f, -0.5f}, {2, 0.2f, -0.5f}};
    CHECK(lane->OffsetPath(path) == moved);
    path.resize(1);
    CHECK(lane->OffsetPath(path) == path);
}

TEST_CASE_FIXTURE(TestTown, "Cars come into town, keep to the road, and make room for others") {
    CarSpawner& spawner = *CarSpawner::Instance.Get();
    std::set<Unit*> seen;
    bool isOnRoad = true;
    std::size_t most = 0;
    for (int i = 0; i < 90 * 30; ++i) {
        Frames(1, 1 / 30.0f);
        most = std::max(most, spawner.Existing.size());
        for (const Ref<Unit>& car : spawner.Existing) {
            seen.insert(car);
            Vector3 place = car->GetObject()->Position(), way = place - TheRoad::GetNearestRoadPoint(place);
            isOnRoad &= std::max(std::abs(way.x), std::abs(way.z)) <= 1.5f;
        }
    }
    CHECK(isOnRoad);
    CHECK(most == 2);
    // Those that left came again.
    CHECK(seen.size() == 2);

    spawner.SetCarsEnabled(false);
    CHECK(spawner.Existing.empty());
    for (Unit* car : seen) CHECK_FALSE(car->GetObject()->IsActiveInScene());
    spawner.SetCarsEnabled(true);
    Frames(4, 1);
    CHECK(spawner.CommonCount() > 0);

    spawner.Settings = {{1, 2}, {5, 4}, {10, 6}};
    for (auto [level, count] : {std::pair(1, 2), {7, 4}, {10, 6}}) {
        Player::Current()->SetLevel(level);
        CHECK(spawner.CurrentCount() == count);
    }
}

TEST_CASE_FIXTURE(TestTown, "Citizens come up to their number, and no save keeps them") {
    auto count = [] { return Player::Current()->Entities->GetEntities(EntityCategory::Customer).size(); };
    auto isOn = [](bool value) { CitizenSpawner::Instance->SetMobsEnabled(value); };
    isOn(true);
    Frames(30, 1);
    CHECK(count() == 0);
    Player::Current()->SetLevel(3);
    Frames(30, 1);
    CHECK(count() == 2);
    Restart(10);
    CHECK(count() == 0);
    isOn(true);
    Frames(30, 1);
    CHECK(count() == 2);
    isOn(false);
    Player::Current()->SetLevel(5);
    Frames(30, 1);
    CHECK(count() == 0);
    isOn(true);
    Frames(30, 1);
    CHECK(count() == 4);

    CitizenSpawner& spawner = *CitizenSpawner::Instance.Get();
    spawner.MaxMobs = 10;
    spawner.IncreaseByOnePerLevels = 7;
    for (auto [level, most] : {std::pair(6, 10), {13, 11}, {14, 12}}) {
        Player::Current()->SetLevel(level);
        CHECK(spawner.MaxMobsFinal(Player::Current()) == most);
    }
}
