#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Units/UnitPathPosition.h"

class BoxCollider;

// Where units stroll in a yard or around a building: stops, and how they are joined.
class UnitPath {
public:
    // Both ways; both ways but never straight back; or only from start to end.
    enum class TransitionType { Normal, MoveAlong, OneWay };

    struct Transition {
        TransitionType Type = TransitionType::Normal;
        Ref<UnitPathPosition> Start;
        Ref<UnitPathPosition> End;
        // The ends may also be authored as boxes, with the wait for both.
        Ref<BoxCollider> From;
        Ref<BoxCollider> To;
        float WaitMin = 2;
        float WaitMax = 4.5f;

        void Fields(FieldVisitor& fields);
        // The position on the box's object. A missing one is made as large as the box.
        static UnitPathPosition* GetPosition(BoxCollider* box, float waitMin, float waitMax);
    };

    std::vector<Transition> WalkPath;

    void Fields(FieldVisitor& fields) { fields("WalkPath", WalkPath); }

    // Where a unit may go from `current` when it came from `previous`.
    std::vector<UnitPathPosition*> GetConnections(const UnitPathPosition* current,
                                                  const UnitPathPosition* previous) const;
    // One of them, or none.
    UnitPathPosition* GetNext(const UnitPathPosition* current, UnitPathPosition* previous) const;
    UnitPathPosition* GetRandom() const;
    UnitPathPosition* GetFirst() const;
    UnitPathPosition* GetNearest(const Vector3& point) const;
    // Turned positions are taken as if they lay along the axes.
    UnitPathPosition* GetOverlapping(const Vector3& point) const;
    static bool IsInside(const Vector3& boxPosition, Vector2 boxSize, const Vector3& point);
    bool IsEmtpy() const { return WalkPath.empty(); }
    // Replaces boxes by positions.
    void Convert();

private:
    std::vector<UnitPathPosition*> Ends() const;
};
template <>
inline constexpr auto enumMembers<UnitPath::TransitionType> =
    Members<UnitPath::TransitionType>({{"Normal", 0}, {"MoveAlong", 1}, {"OneWay", 2}});
