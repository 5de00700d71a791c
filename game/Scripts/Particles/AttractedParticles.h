#pragma once

#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"
#include "engine/motion/AnimationCurve.h"
#include "game/Scripts/Pool/SpawnableProp.h"

class ParticleEffect;
class SceneObject;

// A burst of particles that are drawn to a goal, one after another. Without a goal they fall.
class AttractedParticles : public SpawnableProp {
public:
    // How long each particle waits for the one before, over the burst from 0 to 1.
    AnimationCurve emissionDelayCurve;
    // How much of the way to the goal a particle makes in a frame, over its age.
    AnimationCurve attractionPowerCurve;
    // How many particles stand for a large amount; 1 is 2,000.
    AnimationCurve amountToParticleCount;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // Flies to the target, or else to the point, unless that is zero. Answers how many particles there will
    // be. Each calls one of the first two on its arrival, the last one the second, and `onParticleSpawn` when
    // it leaves.
    int Set(SceneObject* target, const Vector3& targetPosition, int amount, EventHandler onParticleHit,
            EventHandler onLastParticleHit, EventHandler onParticleSpawn, float sizeMult,
            float particleMultiplier, bool isExp);

private:
    Routine EmissionRoutine(int count);
    Routine AttractionRoutine();
    Routine LifeRoutine(bool isAttracted);
    void Pull(const Vector3& goal);

    Ref<ParticleEffect> particles;
    // As authored.
    Vector2 StartSizeDefault;
    EventHandler onParticleHit;
    EventHandler onLastParticleHit;
    EventHandler onParticleSpawn;
    Ref<SceneObject> target;
    Vector3 targetPosition;
    bool emissionRoutineDone = false;
    // Particles on their way.
    int intentionAmount = 0;
};
