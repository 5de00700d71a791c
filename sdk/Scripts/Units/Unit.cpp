#include "sdk/Scripts/Units/Unit.h"

#include <algorithm>
#include <utility>

#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/motion/MoveAlong.h"
#include "engine/scene/Scene.h"
#include "game/Scripts/Town/Vehicles/BezierPath.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Units/UnitAppearance2D.h"
#include "sdk/Scripts/Units/UnitPath.h"

namespace {

// A squared distance at which a unit has arrived.
constexpr float nearby = 0.3f;
// So long it tries to pass those in its way.
constexpr float giveUpSeconds = 1;
// How close it comes to a wall.
constexpr float wallDistance = 0.3f;

}  // namespace

void Unit::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("WaitMin", WaitMin)("WaitMax", WaitMax)("appearanceNode", appearanceNode);
    fields("appearancePrefab", appearancePrefab)("bubbleNode", bubbleNode)("Trans", Trans);
}

void Unit::OnWake() {
    if (!Trans) Trans = GetObject();
    if (!appearance && appearancePrefab) SetupAppearance();
}

// The timer that would end a pause has stopped with the object.
void Unit::OnDisabled() {
    IsMoving = false;
    IsPaused = false;
}

EntityView* Unit::View() const {
    if (!_view) _view = GetComponent<EntityView>();
    return _view;
}

// ---- Look ----

void Unit::SetupAppearance() {
    if (appearancePrefab) return SetupAppearance(appearancePrefab);
    UnitAppearance::Despawn(appearance);
    appearance = GetComponent<UnitAppearance>();
}

void Unit::SetupAppearance(SceneObject* original) {
    appearancePrefab = original;
    UnitAppearance::Despawn(appearance);
    appearance = original ? UnitAppearance::Spawn(appearanceNode, original) : nullptr;
}

void Unit::InitManual() {
    if (appearance) return;
    if (!appearanceNode) appearanceNode = GetObject();
    appearancePrefab = appearanceNode;
    appearance = appearanceNode->GetComponent<UnitAppearance>();
    if (!appearance) appearance = appearanceNode->AddComponent<UnitAppearance2D>();
}

SceneObject* Unit::MakeObject() {
    return Scenes::Active()->AddObject("Unit");
}

void Unit::SetUp(SceneObject* original) {
    auto* node = ::Create<SceneObject>("appearence");
    node->SetParent(GetObject(), Keep::Local);
    appearanceNode = node;
    SetupAppearance(original);
    bubbleNode = GetObject()->FindDescendant("bubble node");
    if (!bubbleNode) {
        bubbleNode = ::Create<SceneObject>("bubble node");
        bubbleNode->SetLocalPosition({0, 2, 0});
        bubbleNode->SetParent(GetObject(), Keep::Local);
        Billboard::ApplyBillboardRotation(bubbleNode, nullptr, false, false, true);
    }
    SetEnabled(false);
}

// ---- Steps ----

Vector3 Unit::WorldPoint(const Vector3& local) const {
    SceneObject* parent = Trans->GetParent();
    return parent ? local + parent->Position() : local;
}

void Unit::MoveStart(const Vector3& destination) {
    MoveVector = {};
    if (appearance) appearance->OnMove(WorldPoint(destination), 1);
}

void Unit::MoveStep(SceneObject* transform, const Vector3& destination, float speed) {
    if (appearance) appearance->OnMove(WorldPoint(destination), 1);
    Vector3 position = transform->LocalPosition();
    MoveVector = destination - position;
    transform->SetLocalPosition(Vector3::StepTowards(position, destination, speed * Time::Delta()));
    OnMove(this, destination);
}

void Unit::MoveStop() {
    MoveVector = {};
    if (appearance) appearance->OnStop();
    RaiseStop();
}

void Unit::RaiseStop() {
    if (isStopping) return;
    isStopping = true;
    Extensions::Tell(OnStop, this);
    isStopping = false;
}

// ---- Walks ----

void Unit::StopWalking() {
    if (!IsWalking()) return;
    // Whoever hears of the stop may begin another walk.
    RoutineHandle walk = std::exchange(moveCoroutine, {});
    walk.Stop();
    MoveAlong::Stop(GetObject());
    IsMoving = false;
    MoveStop();
}

void Unit::Pause(float seconds) {
    pauseRoutine.Stop();
    pauseRoutine = Extensions::CallTimeout(
        this, [this] { IsPaused = false; }, seconds);
    // One that is switched off couldn't end it.
    IsPaused = pauseRoutine.IsRunning();
}

bool Unit::Move(const Vector3& point) {
    return Unit::Move(std::vector{point});
}

bool Unit::Move(const std::vector<Vector3>& points) {
    StopWalking();
    IsMoving = true;
    moveCoroutine = StartRoutine(this, PointRoutine(points));
    return true;
}

void Unit::Move(BezierPath* path) {
    StopWalking();
    IsMoving = true;
    moveCoroutine = StartRoutine(this, CurveRoutine(path));
}

void Unit::MoveAround(const Vector3& center, Vector2 area) {
    StopWalking();
    moveCoroutine = StartRoutine(this, AroundRoutine(center, area, false));
}

void Unit::MoveAroundGlobal(const Vector3& center, Vector2 area) {
    StopWalking();
    moveCoroutine = StartRoutine(this, AroundRoutine(center, area, true));
}

void Unit::MoveAround(const UnitPath* path, UnitPathPosition* first) {
    if (path && !first) first = path->GetNearest(GetObject()->Position());
    if (!path || !first) return MoveAround(Trans->LocalPosition(), {1, 0});
    StopWalking();
    moveCoroutine = StartRoutine(this, PathRoutine(*path, first));
}

bool Unit::IsBefore(const Vector3& destination, float squaredDistance) const {
    return IsMoving && (Trans->LocalPosition() - destination).SquaredLength() >= squaredDistance;
}

bool Unit::IsBuildingAhead(const Vector3& destination) const {
    PathGrid::Graph* graph = PathGrid::Active();
    auto buildingAt = [&](const Vector3& local) -> const MapObject* {
        const GraphNode* node = graph ? graph->At(WorldPoint(local)) : nullptr;
        return node ? node->mapObject.Get() : nullptr;
    };
    Vector3 position = Trans->LocalPosition();
    const MapObject* ahead = buildingAt(Vector3::StepTowards(position, destination, wallDistance));
    return ahead && ahead != buildingAt(position) && !GetObject()->IsChildOf(ahead->GetObject());
}

Routine Unit::PointRoutine(std::vector<Vector3> points) {
    float speed = GetSpeed();
    co_await NextFrame();
    for (std::size_t i = 0; i < points.size(); ++i) {
        IsMoving = true;
        if (i == 0) MoveStart(points[i]);
        while (IsBefore(points[i], nearby)) {
            if (!IsPaused) MoveStep(Trans, points[i], speed);
            co_await NextFrame();
        }
        if (i + 1 < points.size()) co_await Seconds(Random::Range(WaitMin, WaitMax));
        while (IsPaused) co_await NextFrame();
    }
    StopWalking();
}

Routine Unit::CurveRoutine(Ref<BezierPath> path) {
    if (!path || path->count() == 0) {
        co_await NextFrame();
        StopWalking();
        co_return;
    }
    std::vector<Vector3> points = path->Points();
    GetObject()->SetPosition(points.front());
    MoveStart(Trans->LocalPosition());
    Vector3 previous = Trans->LocalPosition();
    // Its look turns it, not the object.
    auto* motion = MoveAlong::Begin(GetObject(), points, BezierPath::TravelLength(points) / GetSpeed());
    motion->method = TweenMethod::Linear;
    motion->onFinished.Add(this, &Unit::StopWalking);
    while (true) {
        co_await NextFrame();
        Vector3 position = Trans->LocalPosition();
        MoveStep(Trans, position * 2 - previous, 0);
        previous = position;
    }
}

Routine Unit::AroundRoutine(Vector3 center, Vector2 area, bool isGlobal) {
    float speed = GetSpeed();
    while (true) {
        IsMoving = true;
        float x = Random::Range(-area.x / 2, area.x / 2), z = Random::Range(-area.y / 2, area.y / 2);
        Vector3 destination = center + Vector3(x, 0, z);
        SceneObject* parent = Trans->GetParent();
        if (isGlobal && parent) destination = parent->ToLocal(destination);
        MoveStart(destination);
        while (IsBefore(destination, nearby) && !IsBuildingAhead(destination)) {
            if (!IsPaused) MoveStep(Trans, destination, speed);
            co_await NextFrame();
        }
        MoveStop();
        co_await Seconds(Random::Range(WaitMin, WaitMax));
        while (IsPaused) co_await NextFrame();
    }
}

Routine Unit::PathRoutine(UnitPath path, Ref<UnitPathPosition> current) {
    float speed = GetSpeed();
    Ref<UnitPathPosition> previous;
    while (current) {
        Vector3 destination = FreePoint(*current);
        IsMoving = true;
        MoveStart(destination);
        float blocked = 0;
        std::optional<float> lastDistance;
        bool isTurningBack = false;
        while (blocked < giveUpSeconds && IsBefore(destination, 1e-10f)) {
            isTurningBack = IsBuildingAhead(destination);
            if (isTurningBack) break;
            if (!IsPaused) {
                MoveStep(Trans, destination, speed);
                std::optional<float> distance = DoLocalAvoidance();
                if (distance && (!lastDistance || *lastDistance >= *distance)) blocked += Time::Delta();
                lastDistance = distance;
            }
            co_await NextFrame();
        }
        bool hasFailed = blocked >= giveUpSeconds;
        IsMoving = false;
        MoveStop();
        if (hasFailed) {
            previous = current;
            current = path.GetNearest(GetObject()->Position());
        }
        Ref<UnitPathPosition> next = path.GetNext(current, previous);
        if (isTurningBack) next = previous && previous != current ? previous.Get() : path.GetRandom();
        // At a dead end it turns back.
        if (!next) next = previous ? previous : current;
        if (!next) break;
        float wait = Random::Range(next->Wait.Left, next->Wait.Right);
        co_await Seconds(hasFailed || isTurningBack ? wait * 0.05f : wait);
        while (IsPaused) co_await NextFrame();
        previous = current;
        current = next;
    }
}

// The first of a few that is free, else the last.
Vector3 Unit::FreePoint(const UnitPathPosition& position) const {
    SceneObject* parent = Trans->GetParent();
    Vector3 point;
    for (int tries = 0; tries < 6; ++tries) {
        point = position.GetRandomPoint(parent != nullptr, parent);
        if (CheckFree(point)) break;
    }
    return point;
}

// ---- Others ----

const Unit::UnitList& Unit::GetOthers() const {
    static const UnitList nobody;
    return nobody;
}

bool Unit::CheckFree(const Vector3& destination) const {
    float distance = 0.75f * GetHalfSize();
    for (const Ref<Unit>& other : GetOthers()) {
        if (!other || other == this) continue;
        if (Vector3::Distance(other->Trans->LocalPosition(), destination) < distance) return false;
    }
    return true;
}

std::optional<float> Unit::DoLocalAvoidance() {
    float size = GetHalfSize(), range = 2 * size, share = Time::Delta() * 3;
    bool isSomebodyNear = false;
    float lastDistance = 0;
    for (const Ref<Unit>& other : GetNeighbours()) {
        if (!other || other == this) continue;
        Vector3 position = Trans->LocalPosition();
        Vector3 away = position - other->Trans->LocalPosition();
        lastDistance = away.Length();
        if (!(lastDistance < range)) continue;
        isSomebodyNear = true;
        float along = std::max(-0.35f, Vector3::Dot(MoveVector, other->MoveVector));
        float push = share * std::max(0.0f, size - lastDistance);
        float side = share * std::max(0.0f, range - lastDistance) * 0.5f;
        if (along < 0) {
            // They walk towards each other.
            position += away * push * 0.5f + Vector3(-away.z, 0, away.x) * (along - 0.1f) * side;
        } else if (along < 0.01f) {
            position += away * push * 0.5f + Vector3(away.z, 0, -away.x) * 0.25f * side;
        } else {
            position += away * push;
        }
        Trans->SetLocalPosition(position);
    }
    return isSomebodyNear ? std::optional(lastDistance) : std::nullopt;
}
