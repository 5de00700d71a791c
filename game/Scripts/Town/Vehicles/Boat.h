#pragma once

#include "game/Scripts/Town/Vehicles/Vehicle.h"

class ParticleEffect;
class Player;

// Rocks at its pier until it is sent off.
class Boat : public Vehicle {
public:
    static Ref<Boat> instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;
    void OnEnabled() override;
    void OnTap();

protected:
    void PathBegin() override;
    void PathDone() override;

private:
    // A town that is loaded finds its boat at home.
    void OnLoad(Player* player, bool isFirstLoad);
    void Halt();

    inline static Instance<Boat> current;
    // The waves that it makes.
    Ref<ParticleEffect> particleSystem;
};
