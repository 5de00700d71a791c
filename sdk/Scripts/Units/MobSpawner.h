#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class EntityBase;
class EntityData;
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
        std::vector<Ref<EntityBase>> Existing;

        void Fields(FieldVisitor& fields);
        bool IsFull() const { return int(Existing.size()) >= MaxCount; }
    };
    using Kinds = std::vector<MobKind*>;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    virtual int MaxMobsFinal(const Player* player) const = 0;
    virtual bool IsOpen() const { return true; }
    // Takes those away that it brought, or begins to bring others.
    void SetMobsEnabled(bool value);
    void DoSpawn(Player* player);
    // Takes those who are there away at once, or only forgets them.
    void CleanupMobs(bool doDestroy = true);

protected:
    // Looking through each of the two lists takes so many seconds.
    explicit MobSpawner(double pause) : pause(pause) {}

    virtual int PresentCount(const Player* player) const = 0;
    // Adds whom it brings to those of the kind.
    virtual void Bring(MobKind& kind, Player* player) = 0;

    // The first kinds come before the others.
    std::vector<MobKind> forcedMobs;
    std::vector<MobKind> mobs;
    std::vector<Ref<EntityBase>> existing;

private:
    void OnBeforeLoad(Player* player, bool isFirstLoad);
    // Those that may come into the player's town.
    static Kinds FilterMobs(Player* player, std::vector<MobKind>& kinds);
    Routine MobSpawnRoutine(Ref<Player> player);
    // One of the kinds. One that is complete then leaves the list.
    void CreateMob(Kinds& kinds, Player* player);

    double pause;
    bool isEnabled = true;
    RoutineHandle loading;
};
