#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Units/Unit.h"

class NavAgent;

// A unit that walks or drives through the town. All of them make way for each other.
class TownUnit : public Unit {
public:
    // Those that others keep away from, in the order in which they were enabled.
    inline static Static<UnitList> Units;

    // In a second.
    float speed = 1;
    // It finds its way around buildings, to points of the world.
    bool MoveAroundWithNavigator = false;
    bool IncludeInAvoidanceList = true;
    Event<> OnThisEnabled;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    float Speed() const { return speed; }
    float GetSpeed() const override { return speed; }
    float GetHalfSize() const override { return 1; }
    const UnitList& GetOthers() const override { return Units; }
    UnitList GetNeighbours() const override;

    void StopWalking() override;
    // Also tells of the end when nothing but the mark of a walk was left.
    void Stop();
    bool Move(const Vector3& point) override;
    bool Move(const std::vector<Vector3>& points) override;
    using Unit::Move;
    void MoveAround(const UnitPath* path, UnitPathPosition* first = nullptr) override;
    using Unit::MoveAround;

protected:
    void MoveStart(const Vector3& destination) override;
    void MoveStep(SceneObject* transform, const Vector3& destination, float speed) override;
    void MoveStop() override;
    // A navigator leads around them.
    bool IsBuildingAhead(const Vector3& destination) const override;

private:
    bool IsNavigating() const;
    void OnStopped(Unit* unit);
    void OnMoved(Unit* unit, Vector3 point);
    void OnAgentMove(const Vector3& corner);

    Ref<NavAgent> navAgent;
};
