/*
 * Turns MobSpawner into a spawner of townspeople by overriding the limit, the count and the way
 * one is brought, and by starting after a load.
 */
#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Units/MobSpawner.h"

// Brings townspeople.
class CitizenSpawner : public MobSpawner {
public:
    CitizenSpawner() : MobSpawner(1) {}

    inline static ::Instance<CitizenSpawner> Instance;

    int MaxMobs = 10;
    // Levels per additional citizen; 0 keeps the limit at MaxMobs.
    int IncreaseByOnePerLevels = 7;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    int MaxMobsFinal(const Player* player) const override;

protected:
    int PresentCount(const Player* player) const override;
    void Bring(const MobKind& kind, Player* player) override;

private:
    void OnAfterLoaded(Player* player, bool isFirstLoad);
};
