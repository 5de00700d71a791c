#include "game/Scripts/Particles/AttractedParticles.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/DropContainer.h"

namespace {

// More than so many are no longer shown one by one.
constexpr int mostSingle = 10;
constexpr int largestAmount = 2000;

}  // namespace

void AttractedParticles::Fields(FieldVisitor& fields) {
    SpawnableProp::Fields(fields);
    fields("emissionDelayCurve", emissionDelayCurve)("attractionPowerCurve", attractionPowerCurve);
    fields("amountToParticleCount", amountToParticleCount);
}

void AttractedParticles::OnWake() {
    particles = GetComponent<ParticleEffect>();
    StartSizeDefault = particles->size;
}

int AttractedParticles::Set(SceneObject* newTarget, const Vector3& newPosition, int amount,
                            EventHandler onHit, EventHandler onLastHit, EventHandler onSpawn, float sizeMult,
                            float particleMultiplier, bool isExp) {
    target = newTarget;
    targetPosition = newPosition;
    onParticleHit = std::move(onHit);
    onLastParticleHit = std::move(onLastHit);
    onParticleSpawn = std::move(onSpawn);
    particles->size = StartSizeDefault * sizeMult;
    float lifetime = amount >= 2 ? 1 : isExp ? 0.8f : 2.5f;
    particles->lifetime = {lifetime, lifetime};
    bool hasPoint = Vector3::Dot(targetPosition, targetPosition) >= 1e-10f;
    particles->gravity = hasPoint ? 0 : 1;
    particles->Clear();

    int count = amount;
    if (amount > mostSingle) {
        float share = float(std::min(amount, largestAmount)) / float(largestAmount);
        float wanted = amountToParticleCount.Evaluate(share) * particleMultiplier;
        count = std::max(1, int(std::ceil(wanted)));
    }
    StartRoutine(this, EmissionRoutine(count));
    StartRoutine(this, LifeRoutine(hasPoint || target));
    return count;
}

Routine AttractedParticles::EmissionRoutine(int count) {
    emissionRoutineDone = false;
    intentionAmount = 0;
    co_await EndOfFrame();
    particles->SetSeed(std::uint32_t(Random::Value() * 100000));
    for (int i = 0; i < count; ++i) {
        particles->Emit();
        if (onParticleSpawn) onParticleSpawn();
        ++intentionAmount;
        float delay = 0.05f * Maths::ClampToOne(emissionDelayCurve.Evaluate(float(i) / float(count)));
        if (delay > 0.002f) co_await Seconds(delay);
    }
    emissionRoutineDone = true;
}

Routine AttractedParticles::LifeRoutine(bool isAttracted) {
    if (isAttracted) co_await AttractionRoutine();
    while (!emissionRoutineDone || particles->IsAlive()) co_await NextFrame();
    Despawn();
}

Routine AttractedParticles::AttractionRoutine() {
    bool isFixed = !target;
    Vector3 screenPoint = isFixed ? Vector3() : DropContainer::GetScreenPoint(target);
    while ((!emissionRoutineDone || particles->IsAlive()) &&
           (isFixed || (target && target->IsActiveInScene()))) {
        const std::vector<Particle>& living = particles->Particles();
        if (emissionRoutineDone && std::none_of(living.begin(), living.end(), [](const Particle& particle) {
                return particle.remaining > 0;
            })) {
            break;
        }
        Pull(isFixed ? targetPosition : DropContainer::GetCameraPoint(screenPoint));
        int arrived = intentionAmount - particles->ParticleCount();
        intentionAmount = particles->ParticleCount();
        for (; onParticleHit && arrived > 0; --arrived) onParticleHit();
        co_await EndOfFrame();
    }
    // The last one has a call of its own.
    int arrived = intentionAmount - particles->ParticleCount() - 1;
    for (; onParticleHit && arrived > 0; --arrived) onParticleHit();
    if (EventHandler last = std::exchange(onLastParticleHit, {})) last();
}

void AttractedParticles::Pull(const Vector3& goal) {
    Vector3 local = GetObject()->ToLocal(goal);
    for (Particle& particle : particles->Particles()) {
        float power = Maths::ClampToOne(attractionPowerCurve.Evaluate(particle.Age() + 0.1f));
        particle.position += (local - particle.position) * power;
    }
}
