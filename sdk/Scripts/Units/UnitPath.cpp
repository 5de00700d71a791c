/*
 * Answers where a unit on a path may go next, and which stop is nearest to a point or holds it.
 * The graph is held only as the list of transitions, so the queries read that list and no index
 * has to be kept up. Where ends were authored as boxes, Convert must run before the queries, since
 * they read Start and End alone.
 */
#include "sdk/Scripts/Units/UnitPath.h"

#include <cmath>
#include <limits>

#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"

void UnitPath::Transition::Fields(FieldVisitor& fields) {
    fields("Type", Type)("Start", Start)("End", End)("From", From)("To", To);
    fields("WaitMin", WaitMin)("WaitMax", WaitMax);
}

UnitPathPosition* UnitPath::Transition::GetPosition(BoxCollider* box, float waitMin, float waitMax) {
    SceneObject* object = box->GetObject();
    // Transitions that share a box share one position, whose waits come from whichever was
    // converted first.
    if (auto position = object->GetComponent<UnitPathPosition>()) return position;
    // Moves the object to the middle of its box. The centre is cleared only afterwards, as it is
    // needed here and would otherwise shift the box a second time.
    object->SetPosition(object->ToWorld(box->center));
    box->center = {};
    auto* position = object->AddComponent<UnitPathPosition>();
    position->Size = {box->size.x, box->size.z};
    position->Wait = {waitMin, waitMax};
    return position;
}

std::vector<UnitPathPosition*> UnitPath::GetConnections(const UnitPathPosition* current,
                                                        const UnitPathPosition* previous) const {
    std::vector<UnitPathPosition*> found;
    auto add = [&](const Transition& way, UnitPathPosition* position) {
        // With MoveAlong ways A to B and B to C, whoever reached B from A gets only C; at a dead
        // end nothing is left.
        if (way.Type == TransitionType::MoveAlong && position == previous) return;
        Extensions::AddOnce(found, position);
    };
    for (const Transition& way : WalkPath) {
        bool isBothWays = way.Type == TransitionType::Normal || way.Type == TransitionType::MoveAlong;
        if (way.Start == current) add(way, way.End);
        if (way.End == current && isBothWays) add(way, way.Start);
    }
    return found;
}

UnitPathPosition* UnitPath::GetNext(const UnitPathPosition* current, UnitPathPosition* previous) const {
    if (!current) return IsEmtpy() ? previous : GetFirst();
    return Extensions::GetRandom(GetConnections(current, previous));
}

UnitPathPosition* UnitPath::GetRandom() const {
    if (IsEmtpy()) return nullptr;
    const Transition way = Extensions::GetRandom(WalkPath);
    return Random::Value() < 0.5f ? way.Start : way.End;
}

UnitPathPosition* UnitPath::GetFirst() const {
    return IsEmtpy() ? nullptr : WalkPath.front().Start.Get();
}

std::vector<UnitPathPosition*> UnitPath::Ends() const {
    std::vector<UnitPathPosition*> ends;
    for (const Transition& way : WalkPath) {
        for (UnitPathPosition* end : {way.Start.Get(), way.End.Get()}) {
            if (end) ends.push_back(end);
        }
    }
    return ends;
}

UnitPathPosition* UnitPath::GetNearest(const Vector3& point) const {
    UnitPathPosition* nearest = nullptr;
    float shortest = std::numeric_limits<float>::max();
    for (UnitPathPosition* position : Ends()) {
        float distance = Vector3::Distance(position->Center(), point);
        if (distance >= shortest) continue;
        shortest = distance;
        nearest = position;
    }
    return nearest;
}

UnitPathPosition* UnitPath::GetOverlapping(const Vector3& point) const {
    for (UnitPathPosition* position : Ends()) {
        if (IsInside(position->Center(), position->Size, point)) return position;
    }
    return nullptr;
}

bool UnitPath::IsInside(const Vector3& boxPosition, Vector2 boxSize, const Vector3& point) {
    // Height is left out, and the size's y runs along z: a size of 4 by 2 reaches 2 along x and 1
    // along z, edges included.
    return std::abs(boxPosition.x - point.x) <= boxSize.x / 2 &&
           std::abs(boxPosition.z - point.z) <= boxSize.y / 2;
}

void UnitPath::Convert() {
    for (Transition& way : WalkPath) {
        if (way.From) way.Start = Transition::GetPosition(way.From, way.WaitMin, way.WaitMax);
        if (way.To) way.End = Transition::GetPosition(way.To, way.WaitMin, way.WaitMax);
        // With the boxes cleared, a second call leaves Start and End as they are.
        way.From = way.To = nullptr;
        way.WaitMin = way.WaitMax = 0;
    }
}
