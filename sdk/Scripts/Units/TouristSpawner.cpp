#include "sdk/Scripts/Units/TouristSpawner.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityTourist.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {

constexpr const char* section = "tspw";
constexpr double speedUpSeconds = 2 * 3600;

// None for a damaged one.
std::optional<double> ReadDate(const LooseValue& saved) {
    std::optional<std::int64_t> date = ParseInteger(Extensions::Cast<std::string>(saved));
    try {
        if (date) return BinaryDate::Decode(*date);
    } catch (const std::out_of_range& error) {
        Log::Error(error.what());
    }
    return std::nullopt;
}

}  // namespace

void TouristSpawner::Fields(FieldVisitor& fields) {
    MobSpawner::Fields(fields);
    fields("MaxMobs", MaxMobs)("EnterPoint", EnterPoint)("ExitPoint", ExitPoint);
    fields("MaxTaskAsked", MaxTaskAsked)("TimeBetweenTasks", TimeBetweenTasks);
    fields("TimeBeforeReturn", TimeBeforeReturn)("Shedule", Shedule);
}

void TouristSpawner::OnWake() {
    MobSpawner::OnWake();
    Instance.TakeLatest(this);
    ParseShedule();
    Player::OnAfterLoaded.Add(this, &TouristSpawner::OnAfterLoaded);
    Player::OnSaved.Add(this, &TouristSpawner::OnSaved);
    auto save = [this](Player*) -> LooseValue {
        if (!IsSpedUp()) return {};
        return std::to_string(BinaryDate::Encode(Time::UnixExact() + *invalidTill - Clocks::Now()));
    };
    auto load = [this](Player* player, const LooseValue& saved) {
        if (player->IsCurrent()) invalidTill = ReadDate(saved);
    };
    PlayerData::SerializationSubscribe<LooseValue>(section, save, load, this);
}

// ---- When ----

void TouristSpawner::ParseShedule() {
    for (const IntPair& open : Shedule) {
        bool isOverMidnight = open.Right < open.Left;
        for (int hour = 0; hour < 24; ++hour) {
            if (isOverMidnight ? hour >= open.Left || hour < open.Right
                               : hour >= open.Left && hour < open.Right)
                sheduleParsed.set(std::size_t(hour));
        }
    }
}

bool TouristSpawner::IsSpedUp() const {
    return invalidTill && Clocks::Now() < *invalidTill;
}

bool TouristSpawner::IsOpen() const {
    return IsSpedUp() || sheduleParsed[std::size_t(Clocks::HourOf(Clocks::Now()))];
}

bool TouristSpawner::WasClosedSince(int hour) const {
    for (int now = Clocks::HourOf(Clocks::Now()); hour != now; hour = (hour + 1) % 24) {
        if (!sheduleParsed[std::size_t(hour)]) return true;
    }
    return false;
}

void TouristSpawner::SpawnByShedule() {
    if (!IsSpedUp() && WasClosedSince(Clocks::HourOf(std::exchange(lastUpdate, Clocks::Now()))))
        CleanupMobs();
    IsOpen() ? DoSpawn(Player::Active()) : SendAway();
}

void TouristSpawner::SpeedUp() {
    Instance->invalidTill = Clocks::Now() + speedUpSeconds;
    Instance->DoSpawn(Player::Current());
}

void TouristSpawner::OnAfterLoaded(Player* player, bool) {
    lastUpdate = player->LastSave;
    SpawnByShedule();
}

void TouristSpawner::OnSaved(Player* player) {
    if (player == Player::Active()) SpawnByShedule();
}

// ---- Who is there ----

void TouristSpawner::SendAway() {
    std::vector<Ref<EntityBase>> leaving = existing;
    CleanupMobs(false);
    for (const Ref<EntityBase>& one : leaving) {
        if (auto* tourist = dynamic_cast<EntityTourist*>(one.Get())) {
            tourist->Leave();
        } else if (one) {
            one->Destroy(false, true);
        }
    }
}

// ---- Who comes ----

int TouristSpawner::MaxMobsFinal(const Player* player) const {
    return MaxMobs.EvaluateToInt({{"L", player->level()}});
}

int TouristSpawner::MaxMobsComplex(const Player* player) const {
    int places = 0;
    for (const std::vector<MobKind>* kinds : {&forcedMobs, &mobs}) {
        for (const MobKind& kind : *kinds) places += kind.Level <= player->level() ? kind.MaxCount : 0;
    }
    return std::min(MaxMobsFinal(player), places);
}

int TouristSpawner::PresentCount(const Player*) const {
    return int(existing.size());
}

void TouristSpawner::Bring(const MobKind& kind, Player* player) {
    EntityBase::Create(kind.Entity, Map::FindFreeGround(EnterPoint), 0, player->Entities);
}
