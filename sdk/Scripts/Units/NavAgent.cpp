#include "sdk/Scripts/Units/NavAgent.h"

#include <limits>
#include <utility>

#include "engine/base/Time.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {

constexpr float arrived = 0.03f;
// Where somebody stands in its way and it doesn't get on for so long, it has come far enough.
constexpr float giveUpSeconds = 1;
constexpr float smallestProgress = 0.05f;

}  // namespace

void NavAgent::OnWake() {
    seek = Extensions::GetComponentForced<PathSeeker>(GetObject());
    if (auto modifier = GetComponent<PathModifier>()) seek->RegisterModifier(modifier);
}

void NavAgent::OnDisabled() {
    moving = false;
    constructingPath = false;
}

bool NavAgent::MoveToPoint(const std::vector<Vector3>& points) {
    if (points.empty()) return false;
    bool isThere = points.size() == 1 && (points[0] - GetObject()->Position()).SquaredLength() < 0.5f;
    if (!isThere) waypoints.assign(points.begin(), points.end());
    if (isThere || constructingPath) {
        Stop();
        return false;
    }
    StopRoutines(this, "ConstructPathRoutine");
    StartRoutine(this, ConstructPathRoutine(), "ConstructPathRoutine");
    return true;
}

void NavAgent::Stop() {
    if (seek) seek->ReleasePath();
    StopRoutines(this);
    constructingPath = false;
    if (std::exchange(moving, false) && onStop) onStop();
}

void NavAgent::Refresh(const Component*, bool changed) {
    if (!changed || !moving || path.empty()) return;
    waypoints.push_front(path.back());
    ConstructPath();
}

Routine NavAgent::ConstructPathRoutine() {
    constructingPath = true;
    while (!Map::a()) co_await NextFrame();
    ConstructPath();
}

void NavAgent::ConstructPath() {
    if (waypoints.empty()) return Stop();
    constructingPath = true;
    Vector3 target = waypoints.front();
    waypoints.pop_front();
    seek->StartPath(GetObject()->Position(), target,
                    [self = Ref<NavAgent>(this)](const PathSeeker::Points& found) {
                        if (self) self->OnPathFound(found);
                    });
}

void NavAgent::OnPathFound(const PathSeeker::Points& found) {
    if (!constructingPath) return;
    constructingPath = false;
    if (moving) Stop();
    // Whoever heard of that stop may have begun another walk.
    if (constructingPath) return;
    path = found;
    for (Vector3& corner : path) corner.y = 0;
    StartRoutine(this, MoveRoutine(path));
}

Routine NavAgent::MoveRoutine(std::vector<Vector3> corners) {
    // Also without a way, so that the owner hears of the end.
    moving = true;
    std::size_t last = corners.empty() ? 0 : corners.size() - 1;
    std::size_t current = 0;
    float closest = std::numeric_limits<float>::max(), blocked = 0;
    while (moving && current != last) {
        Vector3 target = corners[current + 1];
        onMove(target);
        float distance = (GetObject()->Position() - target).Length();
        bool isNearer = distance < closest - smallestProgress;
        if (isNearer) closest = distance;
        blocked = isNearer ? 0 : blocked + Time::Delta();
        if (distance < arrived || blocked >= giveUpSeconds) {
            ++current;
            closest = std::numeric_limits<float>::max();
        }
        co_await NextFrame();
    }
    if (!moving) co_return;
    co_await NextFrame();
    // Another walk takes over as soon as its way is found.
    if (!moving || constructingPath) co_return;
    if (waypoints.empty() || corners.empty()) {
        Stop();
    } else {
        moving = false;
        ConstructPath();
    }
}
