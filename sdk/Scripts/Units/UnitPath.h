#pragma once

#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/Pair.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

class BoxCollider;

// A rectangle on the ground where a unit may stop, placed, turned and scaled by its object.
class UnitPathPosition : public Component {
public:
    // Along the object's x and z.
    Vector2 Size{1, 1};
    // How long a unit waits before it comes here.
    FloatPair Wait{2, 4.5f};
    std::uint8_t StateChance = 0;
    std::vector<UnitAppearance::AnimationState> States;
    // An animal of the yard idles here.
    bool IsOccupied = false;

    void Fields(FieldVisitor& fields) override;

    Vector3 Center() const { return GetObject()->Position(); }
    // In the world, or with `local` beside the target's children; without a target beside the position's own.
    Vector3 GetRandomPoint(bool local, const SceneObject* target = nullptr) const;
    Vector3 GetPoint(bool local, const SceneObject* target, const Vector3& offset) const;
};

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

class UnitPathMono : public Component {
public:
    UnitPath Path;
    // Where the animals of a yard idle.
    std::vector<Ref<UnitPathPosition>> DefaultPositions;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override { Path.Convert(); }
};
