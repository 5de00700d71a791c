#include "game/Scripts/Drops/DropSettings.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "sdk/Examples/Database/EntityDatabase.h"

void DropSettings::Fields(FieldVisitor& fields) {
    fields("DropChanceDefault", DropChanceDefault)("DropChance", DropChance);
}

void DropSettings::Prepare() {
    for (DropSetting& entry : DropChance) {
        if (!entry.CustomChance) entry.Chance = DropChanceDefault.Chance;
    }
}

void DropSettings::Init(const std::vector<std::string>& keys) {
    std::vector<DropSetting> before = std::move(DropChance);
    DropChance.clear();
    for (const std::string& key : keys) {
        auto kept = std::ranges::find(before.rbegin(), before.rend(), key, &DropSetting::Key);
        DropChance.push_back(kept == before.rend() ? DropSetting() : *kept);
        DropChance.back().Key = key;
    }
    Prepare();
}

const DropSetting* DropSettings::Find(const std::string& key) const {
    auto found = std::ranges::find(DropChance, key, &DropSetting::Key);
    return found == DropChance.end() ? nullptr : &*found;
}

DropSetting* DropSettings::Find(const std::string& key) {
    return const_cast<DropSetting*>(std::as_const(*this).Find(key));
}

ItemList DropSettings::GetItem(const std::string& key) const {
    const DropSetting* entry = Find(key);
    if (!entry) return {};
    const DropSetting& defaults = DropChanceDefault;
    const DropSetting& list = entry->UseDefaults ? defaults : *entry;
    auto succeeds = [](const DropSetting& with) { return Random::Value() * 100 <= float(with.Chance); };
    ItemList drawn;
    auto pick = [&drawn](const DropSetting& from) {
        if (SharedItem item = from.GetRandomItem()) drawn.push_back(item);
    };
    switch (defaults.Mode) {
        case DropSetting::DropMode::Override:
            if (succeeds(*entry)) pick(list);
            break;
        case DropSetting::DropMode::Merge: {
            if (entry->UseDefaults) {
                if (succeeds(*entry)) pick(defaults);
                break;
            }
            // One of the two lists, by their weights.
            int shared = defaults.ChanceSum();
            const DropSetting& chosen =
                Random::Range(0, shared + entry->ChanceSum()) < shared ? defaults : *entry;
            if (succeeds(chosen)) pick(chosen);
            break;
        }
        case DropSetting::DropMode::DropBoth:
            if (succeeds(defaults)) pick(defaults);
            if (!entry->UseDefaults && succeeds(*entry)) pick(*entry);
            break;
    }
    return drawn;
}

ItemList DropSettings::GetAllItem(const std::string& key) const {
    const DropSetting* entry = Find(key);
    if (!entry) return {};
    return (entry->UseDefaults ? DropChanceDefault : *entry).GetAllItems();
}

float DropSettings::Probability(const DropSetting& entry, const ItemData* item) const {
    const DropSetting& defaults = DropChanceDefault;
    auto chance = [item](const DropSetting& list, const DropSetting& with) {
        return float(with.Chance) / 100 * list.Share(item);
    };
    float shared = chance(defaults, defaults);
    switch (defaults.Mode) {
        case DropSetting::DropMode::Override:
            return chance(entry.UseDefaults ? defaults : entry, entry);
        case DropSetting::DropMode::Merge: {
            if (entry.UseDefaults) return chance(defaults, entry);
            float weight = float(defaults.ChanceSum()), own = float(entry.ChanceSum());
            return weight + own > 0 ? (shared * weight + chance(entry, entry) * own) / (weight + own) : 0;
        }
        case DropSetting::DropMode::DropBoth:
            return entry.UseDefaults ? shared : 1 - (1 - shared) * (1 - chance(entry, entry));
    }
    return 0;
}

std::vector<DropSettings::KeyInfo> DropSettings::GetAllKeys(const ItemData* item) const {
    std::vector<KeyInfo> keys;
    if (!item) return keys;
    for (const DropSetting& entry : DropChance) {
        float chance = Probability(entry, item);
        if (!(chance > 0)) continue;
        auto known = std::ranges::find(keys, entry.Key, &KeyInfo::Key);
        if (known == keys.end()) {
            keys.push_back({entry.Key, EntityDatabase::instance()->Item(entry.Key), chance});
        } else {
            known->Chance = 1 - (1 - known->Chance) * (1 - chance);
        }
    }
    return keys;
}
