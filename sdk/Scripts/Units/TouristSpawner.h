#pragma once

#include <bitset>
#include <optional>
#include <vector>

#include "sdk/Scripts/Tools/Expression.h"
#include "sdk/Scripts/Tools/Pair.h"
#include "sdk/Scripts/Units/CitizenSpawner.h"

class EntityNPC;

// Brings tourists in while the town is open to them, and sends them away when it closes.
class TouristSpawner : public Component {
public:
    using MobKind = CitizenSpawner::MobKind;
    using Kinds = CitizenSpawner::Kinds;

    inline static ::Instance<TouristSpawner> Instance;

    // By the player's level L.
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
    void OnDestroy() override;

    int MaxMobsFinal(const Player* player) const;
    // No more than there are places for in all kinds.
    int MaxMobsComplex(const Player* player) const;
    bool AreTouristsEnabled() const { return isEnabled; }
    // Takes all of them away, or begins to bring them.
    void SetTouristsEnabled(bool value);
    bool IsOpen() const;
    // The town is open for the next two hours.
    static void SpeedUp();

    void DoSpawn(Player* player);
    // Closed hours may have begun, or passed, since the last call.
    void SpawnByShedule();
    // Forgets those who are there, or takes them away at once.
    void CleanupMobs(bool doDestroy);

private:
    void OnBeforeLoad(Player* player, bool isFirstLoad);
    void OnAfterLoaded(Player* player, bool isFirstLoad);
    void OnSaved(Player* player);
    void UseNPC(EntityNPC* character);
    void FreeNPC(EntityNPC* character);
    // None for those who don't come from here.
    MobKind* GetKind(const EntityData* row);
    void ParseShedule();
    bool IsSpedUp() const;
    bool WasClosedSince(int hour) const;
    void SendAway();
    Routine MobSpawnRoutine(Ref<Player> player);
    void CreateMob(Kinds& kinds, Player* player);

    // The first kinds come before the others.
    std::vector<MobKind> forcedMobs;
    std::vector<MobKind> mobs;
    std::vector<Ref<EntityBase>> existing;
    std::bitset<24> sheduleParsed;
    bool isEnabled = true;
    // Both in local seconds, as Clocks::Now. Until the first one the hours don't count.
    std::optional<double> invalidTill;
    double lastUpdate = 0;
    RoutineHandle loading;
};
