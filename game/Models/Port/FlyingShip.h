#pragma once

#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/Game/IClickable.h"

class EntityPort;
class ParticleEffect;

// The port's ship. It waits out at sea until it is summoned, and stays there when it was sent.
class FlyingShip : public Vehicle, public IEntityView, public IClickable {
public:
    static Ref<FlyingShip> instance() { return current; }

    float defaultSpeed = 5;
    // When it is in a hurry to come home.
    float speedUpSpeed = 10;
    // Of its first arrival.
    Ref<BezierPath> pathFirst;
    // Its wake.
    Ref<ParticleEffect> Effect;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;
    void Init(EntityBase* entity, const EntityData* row) override;
    bool unlocked() const override;
    void OnTap() override;
    virtual EntityPort* Port() const;
    virtual void SetPort(EntityPort* value);

    // Brings it in at once from the far end, also when it is home.
    void SpeedUp(Handler onReturned);
    // Its first arrival, which the camera follows.
    void StartShip();

protected:
    void OnMove(SceneObject* object, const Vector3& from, const Vector3& to, const Quaternion& hint) override;
    void PathBegin() override;
    void PathDone() override;

    void LookAlong();

    // The heading, a little behind the real one.
    Vector3 lookVector;

private:
    Routine ShowWake();
    Routine FollowStart();

    inline static Instance<FlyingShip> current;
    Ref<EntityPort> port;
};
