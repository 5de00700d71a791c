#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityBase;
class EntityData;
class EntityNPC;
class Player;
class QuestData;

// Brings people into the town one by one, up to a number that grows with the player's level.
class MobSpawner : public Component {
public:
    struct MobKind {
        const EntityData* Entity = nullptr;
        // From which level they come.
        int Level = 1;
        std::vector<const QuestData*> NeededQuests;
        int MaxCount = 3;
        // The player must have one of each.
        std::vector<const EntityData*> PlayerGot;

        void Fields(FieldVisitor& fields);
    };
    using Kinds = std::vector<const MobKind*>;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    virtual int MaxMobsFinal(const Player* player) const = 0;
    virtual bool IsOpen() const { return true; }
    // Takes those who are there away, or begins to bring others.
    void SetMobsEnabled(bool value);
    void DoSpawn(Player* player);
    // Takes those who are there away at once, or only forgets them.
    void CleanupMobs(bool doDestroy = true);

protected:
    // Looking through each of the two lists takes so many seconds.
    explicit MobSpawner(double pause) : pause(pause) {}

    virtual int PresentCount(const Player* player) const = 0;
    virtual void Bring(const MobKind& kind, Player* player) = 0;

    // The first kinds come before the others.
    std::vector<MobKind> forcedMobs;
    std::vector<MobKind> mobs;
    // All who are there of its kinds, whether it brought them or they came back with the town.
    std::vector<Ref<EntityBase>> existing;

private:
    void UseNPC(EntityNPC* character);
    void FreeNPC(EntityNPC* character);
    bool IsFull(const MobKind& kind) const;
    void OnBeforeLoad(Player* player, bool isFirstLoad);
    // Those that may come into the player's town.
    Kinds FilterMobs(Player* player, const std::vector<MobKind>& kinds) const;
    Routine MobSpawnRoutine(Ref<Player> player);
    // One of the kinds. One that is complete then leaves the list.
    void CreateMob(Kinds& kinds, Player* player);

    double pause;
    bool isEnabled = true;
    RoutineHandle loading;
};
