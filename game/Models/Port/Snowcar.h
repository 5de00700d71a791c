#pragma once

#include <vector>

#include "game/Models/Port/FlyingShip.h"

class Animator;
class EntityModeSwitcher;

// Serves the port over snow, and shows what it carries.
class Snowcar : public FlyingShip {
public:
    // Empty, loaded, and with the pay.
    Ref<EntityModeSwitcher> Modes;
    // Knows Stay, Load, Move and Ready.
    Ref<Animator> Anims;
    std::vector<Ref<SceneObject>> FrontWheels;
    std::vector<Ref<ParticleEffect>> WheelParticles;

    void Fields(FieldVisitor& fields) override;
    bool UseOrientPath() const override { return true; }
    void SetPort(EntityPort* value) override;
    void OnTakeReward();

protected:
    Routine StartPathPrepareRoutine(Nodes nodes) override;
    void OnMove(SceneObject* object, const Vector3& from, const Vector3& to, const Quaternion& hint) override;
    void PathBegin() override;
    void PathDone() override;

private:
    bool HasPay() const;

    // Behind the real speed, so that the wheels show the turn.
    Vector3 speedVector;
};
