#pragma once

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/EntityBase.h"

class ComponentAnimatorData;
class ComponentJobQueueData;
class EntityYard;
class UnitPathPosition;
class YardUnit;

// Lives in a yard. Once it is fed it walks about until its product is done, and then waits on a stand.
class EntityAnimal : public EntityBase {
public:
    // Each tap is for the yard, not only a long press.
    bool PassAllClicksToYard = false;
    // None while it isn't shown.
    Ref<YardUnit> unit;
    // Its stand, if it has one.
    Ref<UnitPathPosition> idlePosition;
    Ref<ComponentJobQueueData> jobs;
    Ref<ComponentAnimatorData> anims;

    void Fields(FieldVisitor& fields) override;
    EntityYard* Yard() const { return yard; }
    // None leaves it homeless, and out of sight.
    void SetYard(EntityYard* value);
    void LeaveStand();
    // Does anew what its work asks of it.
    void Refresh();

    // The nearest yard of its kind, rather one with room.
    EntityYard* FindYard() const;
    // With room, in the player's own town.
    static EntityYard* FindYard(const ::EntityData* animal, const Vector3& position);

    void Init() override;
    void Start() override { JoinYard(); }
    void OnBuilt() override { JoinYard(); }
    EntityState OnStateChanged(EntityState newState) override;
    void Destroy(bool isClearing, bool removeViewObject) override;
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    // The yard's view in place of the animal's, when the tap is for the yard.
    virtual SceneObject* PassToYard(SceneObject* object, bool isLongPress);

private:
    void JoinYard();
    void OnTap(bool isOwnTown);
    Routine TapReaction();

    Ref<EntityYard> yard;
    RoutineHandle animRoutine;
};
