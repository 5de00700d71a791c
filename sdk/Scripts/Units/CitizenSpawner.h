#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityBase;
class EntityData;
class Player;
class QuestData;

// Brings people into the town, more with the player's level.
class CitizenSpawner : public Component {
public:
    struct MobKind {
        const EntityData* Entity = nullptr;
        // From which level they come.
        int Level = 1;
        std::vector<const QuestData*> NeededQuests;
        int MaxCount = 3;
        // The player must have one of each.
        std::vector<const EntityData*> PlayerGot;
        std::vector<Ref<EntityBase>> Existing;

        void Fields(FieldVisitor& fields);
    };
    using Kinds = std::vector<MobKind*>;

    inline static ::Instance<CitizenSpawner> Instance;

    int MaxMobs = 10;
    int IncreaseByOnePerLevels = 7;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    int MaxMobsFinal(const Player* player) const;
    bool AreCitizensEnabled() const { return isEnabled; }
    // Takes those away that it brought, or begins to bring others.
    void SetCitizensEnabled(bool value);
    void DoSpawn(Player* player);
    void CleanupMobs();
    // Those that may come into the player's town.
    static Kinds FilterMobs(Player* player, std::vector<MobKind>& kinds);
    // One of the kinds. One that is complete then leaves the list.
    static EntityBase* CreateMob(Kinds& kinds, Player* player);

private:
    void OnBeforeLoad(Player* player, bool isFirstLoad);
    void OnAfterLoaded(Player* player, bool isFirstLoad);
    Routine MobSpawnRoutine(Ref<Player> player);

    // The first kinds come before the others.
    std::vector<MobKind> forcedMobs;
    std::vector<MobKind> mobs;
    std::vector<Ref<EntityBase>> existing;
    bool isEnabled = true;
    RoutineHandle loading;
};
