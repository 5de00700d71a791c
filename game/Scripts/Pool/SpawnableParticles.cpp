#include "game/Scripts/Pool/SpawnableParticles.h"

#include "engine/base/Fields.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"

void SpawnableParticles::Fields(FieldVisitor& fields) {
    SpawnableProp::Fields(fields);
    fields("constrainSpecificRotation", constrainSpecificRotation)("targetRotationEulers",
                                                                   targetRotationEulers);
}

void SpawnableParticles::OnWake() {
    targetRotation = Quaternion::Euler(targetRotationEulers);
    particleSystem = GetComponent<ParticleEffect>();
    if (!particleSystem && GetObject()->ChildCount() > 0) {
        particleSystem = GetObject()->GetChild(0)->GetComponent<ParticleEffect>();
    }
}

void SpawnableParticles::OnSpawned(Pool* pool) {
    SpawnableProp::OnSpawned(pool);
    alive = true;
    StartRoutine(this, ExpireRoutine());
}

void SpawnableParticles::OnDespawned() {
    if (particleSystem) particleSystem->Clear();
    alive = false;
    target = nullptr;
}

Routine SpawnableParticles::DurationRoutine() {
    while (particleSystem && particleSystem->IsAlive()) co_await Seconds(0.5);
}

void SpawnableParticles::SetTarget(SceneObject* newTarget) {
    target = newTarget;
    StopRoutines(this, "FollowTarget");
    StartRoutine(this, FollowTarget(), "FollowTarget");
}

Routine SpawnableParticles::FollowTarget() {
    while (alive && target && target->IsActiveInScene()) {
        GetObject()->SetPosition(target->Position());
        GetObject()->SetRotation(constrainSpecificRotation ? targetRotation : target->Rotation());
        co_await NextFrame();
    }
    Despawn();
}
