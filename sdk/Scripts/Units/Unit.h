#pragma once

#include <optional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Units/UnitPath.h"

class BezierPath;
class EntityView;
class UnitAppearance;

// Whatever walks or drives about on the map. It moves `Trans` in the coordinates of its parent; one walk at a
// time.
class Unit : public Component {
public:
    using UnitList = std::vector<Ref<Unit>>;

    // Of the pause between the legs of a walk, in seconds.
    float WaitMin = 1.5f;
    float WaitMax = 4.5f;
    // At the end of each walk, also of one that is broken off.
    Event<Unit*> OnStop;
    // At each step, with the point that the unit heads for.
    Event<Unit*, Vector3> OnMove;
    // Where the look is placed, and what it is copied from; without a template the look is part of the unit.
    Ref<SceneObject> appearanceNode;
    Ref<SceneObject> appearancePrefab;
    Ref<UnitAppearance> appearance;
    // Where bubbles over the unit are anchored.
    Ref<SceneObject> bubbleNode;
    // What moves; the unit's own object unless another one is set.
    Ref<SceneObject> Trans;
    // From where it is to where it goes; zero while it stands. Others read it to make way.
    Vector3 MoveVector;
    bool IsMoving = false;
    bool IsPaused = false;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnDisabled() override;

    // An object with a unit of this class, which is off for now, and the look of the template.
    template <class T>
    static T* Create(SceneObject* original) {
        T* unit = MakeObject()->template AddComponent<T>();
        unit->SetUp(original);
        return unit;
    }
    // For units whose object is their look.
    void InitManual();
    void SetupAppearance();
    void SetupAppearance(SceneObject* original);
    // None when it is no entity's.
    EntityView* View() const;

    virtual float GetSpeed() const { return 1; }
    virtual float GetHalfSize() const { return 0.25f; }
    // Whom it keeps away from.
    virtual const UnitList& GetOthers() const;
    // All of them who can be in its way now, and maybe more.
    virtual UnitList GetNeighbours() const { return GetOthers(); }

    // ---- Walks. Each ends the one before ----
    bool IsWalking() const { return moveCoroutine.IsRunning(); }
    virtual void StopWalking();
    // It holds still for so long, and then goes on.
    void Pause(float seconds);
    virtual bool Move(const Vector3& point);
    // With a pause at each point but the last.
    virtual bool Move(const std::vector<Vector3>& points);
    virtual void Move(BezierPath* path);
    // For ever to random points of an area, whose size is along x and z.
    virtual void MoveAround(const Vector3& center, Vector2 area);
    // The same around a point of the world.
    virtual void MoveAroundGlobal(const Vector3& center, Vector2 area);
    // For ever along the path, from the given position or the nearest one.
    virtual void MoveAround(const UnitPath* path, UnitPathPosition* first = nullptr);

    bool CheckFree(const Vector3& destination) const;
    // Steps aside for others. The answer is a distance when somebody is near.
    std::optional<float> DoLocalAvoidance();

protected:
    virtual void MoveStart(const Vector3& destination);
    virtual void MoveStep(SceneObject* transform, const Vector3& destination, float speed);
    virtual void MoveStop();
    // Nobody hears of a second stop while the first is being told.
    void RaiseStop();

    // Who strolls turns back before it. On the ground of its own building, such as a yard, it may walk.
    virtual bool IsBuildingAhead(const Vector3& destination) const;

    // Of a point beside `Trans`.
    Vector3 WorldPoint(const Vector3& local) const;

private:
    static SceneObject* MakeObject();
    void SetUp(SceneObject* original);
    bool IsBefore(const Vector3& destination, float squaredDistance) const;
    Routine PointRoutine(std::vector<Vector3> points);
    Routine CurveRoutine(Ref<BezierPath> path);
    Routine AroundRoutine(Vector3 center, Vector2 area, bool isGlobal);
    Vector3 FreePoint(const UnitPathPosition& position) const;
    Routine PathRoutine(UnitPath path, Ref<UnitPathPosition> current);

    mutable Ref<EntityView> _view;
    RoutineHandle moveCoroutine;
    RoutineHandle pauseRoutine;
    // Its end is being told.
    bool isStopping = false;
};
