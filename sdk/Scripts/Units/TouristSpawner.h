#pragma once

#include <bitset>
#include <optional>
#include <vector>

#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tools/Expression.h"
#include "sdk/Scripts/Tools/Pair.h"
#include "sdk/Scripts/Units/MobSpawner.h"

// Brings tourists in while the town is open to them, and sends them away when it closes.
class TouristSpawner : public MobSpawner {
public:
    TouristSpawner() : MobSpawner(0.15) {}

    inline static ::Instance<TouristSpawner> Instance;

    // By the player's level L. The default needs more than that, and brings nobody.
    Expression MaxMobs{"ceil(S * 0.5 + A * 0.5 + D * 0.1)"};
    Vector3 EnterPoint;
    Vector3 ExitPoint;
    // What each of them asks for before he goes.
    int MaxTaskAsked = 1;
    // In seconds.
    int TimeBetweenTasks = 120;
    int TimeBeforeReturn = 7200;
    // The hours at which the town opens and closes.
    std::vector<IntPair> Shedule{{10, 14}, {15, 19}, {20, 9}};

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    int MaxMobsFinal(const Player* player) const override;
    // No more than there are places for in all kinds.
    int MaxMobsComplex(const Player* player) const;
    bool IsOpen() const override;
    // The town is open for the next two hours.
    static void SpeedUp();

    // Closed hours may have begun, or passed, since the last call.
    void SpawnByShedule();

protected:
    int PresentCount(const Player* player) const override;
    void Bring(const MobKind& kind, Player* player) override;

private:
    void OnAfterLoaded(Player* player, bool isFirstLoad);
    void OnSaved(Player* player);
    void ParseShedule();
    bool IsSpedUp() const;
    bool WasClosedSince(int hour) const;
    void SendAway();

    std::bitset<24> sheduleParsed;
    // Both in local seconds, as Clocks::Now. Until the first one the hours don't count.
    std::optional<double> invalidTill;
    double lastUpdate = 0;
};
