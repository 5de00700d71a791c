#pragma once

#include "engine/base/Quaternion.h"
#include "game/Scripts/Pool/SpawnableProp.h"

class ParticleEffect;
class SceneObject;

// A particle effect that returns to its pool by itself, and may stick to something that moves.
class SpawnableParticles : public SpawnableProp {
public:
    Ref<ParticleEffect> particleSystem;
    // Keeps this rotation instead of the target's.
    bool constrainSpecificRotation = false;
    // Degrees.
    Vector3 targetRotationEulers;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnSpawned(Pool* pool) override;
    void OnDespawned() override;
    // Until the target is gone or hidden.
    void SetTarget(SceneObject* newTarget);

protected:
    Routine DurationRoutine() override;
    virtual Routine FollowTarget();

private:
    bool alive = false;
    Ref<SceneObject> target;
    Quaternion targetRotation;
};
