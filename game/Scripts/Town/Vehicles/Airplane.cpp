#include "game/Scripts/Town/Vehicles/Airplane.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"

void Airplane::Fields(FieldVisitor& fields) {
    Vehicle::Fields(fields);
    fields("trail", trail)("propellers", propellers)("propellersParticles", propellersParticles);
    fields("propellerSpeed", propellerSpeed);
    fields.Method("OnTap", this, &Airplane::OnTap);
}

void Airplane::OnWake() {
    Vehicle::OnWake();
    current.TakeLatest(this);
}

void Airplane::PathBegin() {
    Vehicle::PathBegin();
    SetInFlight(true);
}

void Airplane::PathDone() {
    SetInFlight(false);
    // It stays away until it is summoned.
    if (!std::exchange(IsGoingBack, false)) Vehicle::PathDone();
}

void Airplane::SetInFlight(bool isInFlight) {
    ToggleTilt(isInFlight);
    if (trail) trail->SetActive(isInFlight);
    TogglePropeller(isInFlight);
    ToggleWiggle(!isInFlight);
}

void Airplane::TogglePropeller(bool isOn) {
    SetupTweener();
    for (std::size_t i = 0; i < std::min<std::size_t>(2, propellersParticles.size()); ++i)
        isOn ? propellersParticles[i]->Play() : propellersParticles[i]->Stop();
    if (isOn) {
        StopRoutines(this, "PropellerRoutine");
        StartRoutine(this, PropellerRoutine(), "PropellerRoutine");
        propellerSpeedTweener->PlayForward();
    } else {
        propellerSpeedTweener->PlayReverse();
    }
}

void Airplane::SetupTweener() {
    if (propellerSpeedTweener) return;
    propellerSpeedTweener = GetObject()->AddComponent<FloatLinearTweener>();
    propellerSpeedTweener->Set(0, 0, 1, 1, 1, {}, [this](bool wasForward) {
        if (!wasForward) StopRoutines(this, "PropellerRoutine");
    });
}

Routine Airplane::PropellerRoutine() {
    while (true) {
        float angle = Time::Delta() * propellerSpeed * Maths::ClampToOne(propellerSpeedTweener->value);
        for (const Ref<SceneObject>& propeller : propellers)
            propeller->SetLocalRotation(propeller->LocalRotation() * Quaternion::Euler(0, 0, angle));
        co_await NextFrame();
    }
}
