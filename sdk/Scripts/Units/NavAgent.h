#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Map/PathSeeker.h"

// Finds the way of a walking unit through several points in turn. It only says where to go next: the owner
// moves the object.
class NavAgent : public Component {
public:
    using EventHandler = std::function<void()>;
    using DirectionEventHandler = Event<const Vector3&>;

    // A walk has ended, or was broken off. One listener, so that a car from the pool keeps no old one.
    EventHandler onStop;
    // In each frame of a walk: the next corner of the way.
    DirectionEventHandler onMove;
    // A fence looks whether to open its gate for this unit.
    bool WaitForGateCheck = false;

    void OnWake() override;
    void OnDisabled() override;

    bool IsMoving() const { return moving || constructingPath; }
    // Whether the walk begins.
    bool MoveToPoint(const std::vector<Vector3>& points);
    void Stop();
    // The buildings on the way may have changed.
    void Refresh(const Component* builder, bool changed);

private:
    Routine ConstructPathRoutine();
    void ConstructPath();
    void OnPathFound(const PathSeeker::Points& found);
    Routine MoveRoutine(std::vector<Vector3> corners);

    std::deque<Vector3> waypoints;
    bool moving = false;
    // A way is being looked for.
    bool constructingPath = false;
    std::vector<Vector3> path;
    Ref<PathSeeker> seek;
};
