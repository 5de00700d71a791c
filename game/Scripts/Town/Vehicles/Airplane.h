#pragma once

#include <vector>

#include "game/Scripts/Town/Vehicles/Vehicle.h"

class ParticleEffect;

class Airplane : public Vehicle {
public:
    static Ref<Airplane> instance() { return current; }

    // Shown in flight.
    Ref<SceneObject> trail;
    std::vector<Ref<SceneObject>> propellers;
    // The first two are used.
    std::vector<Ref<ParticleEffect>> propellersParticles;
    // Degrees in a second.
    float propellerSpeed = 900;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void TogglePropeller(bool isOn);
    void OnTap() {}

protected:
    void PathBegin() override;
    void PathDone() override;

private:
    void SetInFlight(bool isInFlight);
    void SetupTweener();
    Routine PropellerRoutine();

    inline static Instance<Airplane> current;
    // From standing, 0, to full speed, 1.
    Ref<FloatLinearTweener> propellerSpeedTweener;
};
