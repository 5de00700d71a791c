/*
 * Brings characters one at a time up to a limit that the derived class sets. DoSpawn starts a
 * routine that filters the kinds by level, quests and possessions, and CreateMob draws one of them
 * for Bring. The list of existing characters is kept by the create and destroy events of
 * EntityNPC, not by the routine, and IsFull counts from it.
 */
#include "sdk/Scripts/Units/MobSpawner.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

void MobSpawner::MobKind::Fields(FieldVisitor& fields) {
    fields("Entity", Entity)("Level", Level)("NeededQuests", NeededQuests)("MaxCount", MaxCount);
    fields("PlayerGot", PlayerGot);
}

void MobSpawner::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("forcedMobs", forcedMobs)("mobs", mobs);
}

void MobSpawner::OnWake() {
    EntityNPC::OnNPCCreate.Add(this, &MobSpawner::UseNPC);
    EntityNPC::OnNPCDestroy.Add(this, &MobSpawner::FreeNPC);
    Player::OnBeforeLoad.Add(this, &MobSpawner::OnBeforeLoad);
    Player::OnLevelUp.Add(this, &MobSpawner::DoSpawn);
}

void MobSpawner::OnBeforeLoad(Player*, bool) {
    CleanupMobs();
}

void MobSpawner::SetMobsEnabled(bool value) {
    if (value == std::exchange(isEnabled, value)) return;
    value ? DoSpawn(Player::Active()) : CleanupMobs();
}

void MobSpawner::DoSpawn(Player* player) {
    // On a visit the own town isn't there to come to.
    if (!isEnabled || !IsOpen() || player != Player::Active()) return;
    // Starts over, so that kinds opened by a new level are taken into account and two routines
    // don't run side by side.
    loading.Stop();
    loading = StartRoutine(this, MobSpawnRoutine(player));
}

void MobSpawner::CleanupMobs(bool doDestroy) {
    loading.Stop();
    // Empties the list before the loop, since a destroyed character may come back through FreeNPC
    // and erase from it. Without doDestroy they are only forgotten.
    for (const Ref<EntityBase>& one : std::exchange(existing, {})) {
        if (one && doDestroy) one->Destroy(false, true);
    }
}

void MobSpawner::UseNPC(EntityNPC* character) {
    // Characters of kinds that this spawner doesn't list are ignored, whoever created them.
    auto isKind = [character](const MobKind& kind) { return kind.Entity == character->EntityData(); };
    if (std::ranges::any_of(forcedMobs, isKind) || std::ranges::any_of(mobs, isKind))
        existing.emplace_back(character);
}

void MobSpawner::FreeNPC(EntityNPC* character) {
    std::erase(existing, character);
}

bool MobSpawner::IsFull(const MobKind& kind) const {
    return std::ranges::count(existing, kind.Entity, &EntityBase::EntityData) >= kind.MaxCount;
}

// The result points into the given list, so that list must not change while a routine still uses
// it. A kind without needed quests or possessions passes those tests.
MobSpawner::Kinds MobSpawner::FilterMobs(Player* player, const std::vector<MobKind>& kinds) const {
    Kinds fitting;
    for (const MobKind& kind : kinds) {
        auto isComplete = [&](const QuestData* quest) { return player->Quests->IsComplete(quest); };
        auto isOwned = [&](const EntityData* row) { return !player->Entities->GetEntities(row).empty(); };
        if (!IsFull(kind) && kind.Level <= player->level() &&
            std::ranges::all_of(kind.NeededQuests, isComplete) &&
            std::ranges::all_of(kind.PlayerGot, isOwned))
            fitting.push_back(&kind);
    }
    return fitting;
}

// The player is taken by value, so the routine holds its own reference across the waits.
Routine MobSpawner::MobSpawnRoutine(Ref<Player> player) {
    Kinds forced = FilterMobs(player, forcedMobs);
    co_await Seconds(pause);
    Kinds others = FilterMobs(player, mobs);
    co_await Seconds(pause);
    // The number is fixed once: a limit of 12 with 9 present gives three attempts. One that brings
    // nobody is used up all the same.
    for (int left = MaxMobsFinal(player) - PresentCount(player); left > 0; --left) {
        // Forced kinds go first; the others get their turn when CreateMob has removed the last
        // forced kind as full.
        CreateMob(forced.empty() ? others : forced, player);
        co_await Seconds(Random::Range(1.0f, 4.0f));
    }
}

void MobSpawner::CreateMob(Kinds& kinds, Player* player) {
    const MobKind* kind = Extensions::GetRandom(kinds);
    if (!kind) return;
    Bring(*kind, player);
    // Relies on UseNPC having entered the newcomer during Bring. A full kind leaves the list, so
    // later draws choose among the rest.
    if (IsFull(*kind)) std::erase(kinds, kind);
}
