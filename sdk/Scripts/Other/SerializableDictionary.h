#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"

// How a dictionary hashes, compares and names its keys. The hashes are stored, so they must stay the same for
// ever. This one serves whole numbers, enumerations and texts.
template <class TKey>
struct KeyComparer {
    std::int32_t Hash(const TKey& key) const {
        if constexpr (std::is_same_v<TKey, std::string>)
            return std::int32_t(Text::Hash(key));
        else
            return std::int32_t(std::int64_t(key) ^ std::int64_t(key) >> 32);
    }
    bool Equal(const TKey& stored, const TKey& searched) const { return stored == searched; }
    std::string NameOf(const TKey& key) const {
        if constexpr (std::is_same_v<TKey, std::string>)
            return key;
        else if constexpr (std::is_enum_v<TKey>)
            return std::string(::NameOf(key));
        else
            return std::to_string(key);
    }
};

namespace PrimeHelper {

bool IsPrime(std::int32_t candidate);
// The smallest fitting size for a table of at least `min` slots.
std::int32_t GetPrime(std::int32_t min);
// The next size of a full table.
std::int32_t ExpandPrime(std::int32_t oldSize);

}  // namespace PrimeHelper

// Throws unless `count` entries fit into an array of this length from the index on.
void CheckRoom(std::int32_t index, std::size_t length, std::int32_t count);

// A dictionary that is stored as it stands: its hash table lives in plain fields and is not rebuilt when they
// are read. Entries keep their slots; a new one takes the slot freed last. Walked in the order of slots.
template <class TKey, class TValue, class Comparer = KeyComparer<TKey>>
class SerializableDictionary {
public:
    using key_type = TKey;
    using mapped_type = TValue;
    using Pair = std::pair<TKey, TValue>;

    // Meets each entry once. Any change of the dictionary makes the next step throw.
    class Enumerator {
    public:
        explicit Enumerator(const SerializableDictionary& dictionary)
            : dictionary(dictionary), version(dictionary.version) {}

        bool MoveNext() {
            CheckVersion();
            for (; index < dictionary.count; index++) {
                if (At(dictionary.hashCodes, index) < 0) continue;
                current = {At(dictionary.keys, index), At(dictionary.values, index)};
                index++;
                return true;
            }
            index = dictionary.count + 1;
            current = {};
            return false;
        }
        // A default pair before the first step and after the last.
        const Pair& Current() const { return current; }
        void Reset() {
            CheckVersion();
            index = 0;
            current = {};
        }

    private:
        void CheckVersion() const {
            if (version != dictionary.version)
                throw std::logic_error(
                    Text::Format("Enumerator version {0} != Dictionary version {1}",
                                 {std::to_string(version), std::to_string(dictionary.version)}));
        }

        const SerializableDictionary& dictionary;
        std::int32_t version;
        std::int32_t index = 0;
        Pair current;
    };

    explicit SerializableDictionary(std::int32_t capacity = 0, Comparer comparer = {}) : comparer(comparer) {
        if (capacity < 0) throw std::out_of_range("capacity");
        Initialize(capacity);
    }
    // Takes the entries of any other kind of dictionary.
    template <class Source>
    requires requires { typename Source::mapped_type; }
    explicit SerializableDictionary(const Source& source, Comparer comparer = {})
        : SerializableDictionary(std::int32_t(source.size()), comparer) {
        for (const auto& [key, value] : source) Add(key, value);
    }

    void Fields(FieldVisitor& fields) {
        fields("_Buckets", buckets)("_HashCodes", hashCodes)("_Next", next)("_Count", count)("_Version",
                                                                                             version);
        fields("_FreeList", freeList)("_FreeCount", freeCount)("_Keys", keys)("_Values", values);
    }

    // A table whose parts don't fit together is built anew from the entries that are left.
    void AfterRestore() {
        if (IsSound()) return;
        std::vector<Pair> entries;
        std::size_t slots =
            std::min({keys.size(), values.size(), hashCodes.size(), std::size_t(std::max(count, 0))});
        for (std::size_t slot = 0; slot < slots; slot++) {
            if (At(hashCodes, slot) >= 0)
                entries.emplace_back(std::move(At(keys, slot)), std::move(At(values, slot)));
        }
        count = freeCount = 0;
        Initialize(std::int32_t(entries.size()));
        for (const Pair& entry : entries) SetItem(entry.first, entry.second);
    }

    std::int32_t Count() const { return count - freeCount; }

    // Throws for an absent key.
    const TValue& Item(const TKey& key) const {
        const std::int32_t slot = FindIndex(key);
        if (slot < 0) throw std::out_of_range(comparer.NameOf(key));
        return At(values, slot);
    }
    TValue Item(const TKey& key, const TValue& defaultValue) const {
        const std::int32_t slot = FindIndex(key);
        return slot < 0 ? defaultValue : At(values, slot);
    }
    void SetItem(const TKey& key, const TValue& value) { Insert(key, value, false); }

    // Throws when the key is already present.
    void Add(const TKey& key, const TValue& value) { Insert(key, value, true); }
    void Add(const Pair& pair) { Add(pair.first, pair.second); }

    bool TryGetValue(const TKey& key, TValue& value) const {
        const std::int32_t slot = FindIndex(key);
        value = slot < 0 ? TValue() : At(values, slot);
        return slot >= 0;
    }
    bool ContainsKey(const TKey& key) const { return FindIndex(key) >= 0; }
    bool ContainsValue(const TValue& value) const {
        for (std::int32_t slot = 0; slot < count; slot++)
            if (At(hashCodes, slot) >= 0 && At(values, slot) == value) return true;
        return false;
    }
    bool Contains(const Pair& pair) const {
        const std::int32_t slot = FindIndex(pair.first);
        return slot >= 0 && At(values, slot) == pair.second;
    }

    // Whether there was an entry to remove.
    bool Remove(const TKey& key) {
        CheckKey(key);
        if (buckets.empty()) return false;
        const std::int32_t hash = HashOf(key);
        std::int32_t* link = &At(buckets, hash % std::int32_t(buckets.size()));
        while (*link >= 0 && !Holds(*link, hash, key)) link = &At(next, *link);
        if (*link < 0) return false;
        const std::int32_t slot = *link;
        *link = At(next, slot);
        At(hashCodes, slot) = -1;
        At(next, slot) = freeList;
        At(keys, slot) = {};
        At(values, slot) = {};
        freeList = slot;
        freeCount++;
        RaiseVersion();
        return true;
    }
    // The value doesn't matter.
    bool Remove(const Pair& pair) { return Remove(pair.first); }

    // The capacity stays.
    void Clear() {
        if (count == 0) return;
        buckets.assign(buckets.size(), -1);
        for (std::int32_t slot = 0; slot < count; slot++) {
            At(keys, slot) = {};
            At(values, slot) = {};
            At(hashCodes, slot) = At(next, slot) = 0;
        }
        count = freeCount = 0;
        freeList = -1;
        RaiseVersion();
    }

    // Writes the entries over those of the array, which must be long enough.
    void CopyTo(std::vector<Pair>& array, std::int32_t index) const {
        CheckRoom(index, array.size(), Count());
        for (Enumerator entry(*this); entry.MoveNext();) At(array, index++) = entry.Current();
    }
    std::vector<TKey> Keys() const {
        std::vector<TKey> result;
        for (Enumerator entry(*this); entry.MoveNext();) result.push_back(entry.Current().first);
        return result;
    }
    std::vector<TValue> Values() const {
        std::vector<TValue> result;
        for (Enumerator entry(*this); entry.MoveNext();) result.push_back(entry.Current().second);
        return result;
    }
    OrderedMap<TKey, TValue> AsDictionary() const {
        OrderedMap<TKey, TValue> result;
        for (Enumerator entry(*this); entry.MoveNext();)
            result[entry.Current().first] = entry.Current().second;
        return result;
    }
    Enumerator GetEnumerator() const { return Enumerator(*this); }

private:
    // Slots are stored as signed numbers, of which -1 is none.
    template <class List>
    static auto& At(List& list, std::int32_t slot) {
        return list[std::size_t(slot)];
    }
    // Every slot lies in one chain: that of its bucket, or that of the free ones.
    bool IsSound() const {
        const auto size = std::int32_t(buckets.size());
        for (std::size_t length : {keys.size(), values.size(), hashCodes.size(), next.size()}) {
            if (length != buckets.size()) return false;
        }
        if (count < 0 || count > size || freeCount < 0 || freeCount > count) return false;
        std::int32_t seen = 0;
        auto isChain = [&](std::int32_t slot, auto belongs) {
            for (; slot >= 0; slot = At(next, slot)) {
                if (slot >= count || ++seen > count || !belongs(slot)) return false;
            }
            return true;
        };
        for (std::int32_t bucket = 0; bucket < size; bucket++) {
            auto isInBucket = [&](std::int32_t slot) {
                return At(hashCodes, slot) >= 0 && At(hashCodes, slot) % size == bucket &&
                       HashOf(At(keys, slot)) == At(hashCodes, slot);
            };
            if (!isChain(At(buckets, bucket), isInBucket)) return false;
        }
        if (seen != count - freeCount) return false;
        return freeCount == 0 ||
               (isChain(freeList, [&](std::int32_t slot) { return At(hashCodes, slot) < 0; }) &&
                seen == count);
    }
    static void CheckKey(const TKey& key) {
        if constexpr (requires {
                          *key;
                          !key;
                      })
            if (!key) throw std::invalid_argument("key");
    }
    std::int32_t HashOf(const TKey& key) const { return comparer.Hash(key) & 0x7FFFFFFF; }
    bool Holds(std::int32_t slot, std::int32_t hash, const TKey& key) const {
        return At(hashCodes, slot) == hash && comparer.Equal(At(keys, slot), key);
    }
    // It wraps around.
    void RaiseVersion() { version = std::int32_t(std::uint32_t(version) + 1); }

    void Initialize(std::int32_t capacity) {
        SetSize(PrimeHelper::GetPrime(capacity));
        freeList = -1;
    }
    // Leaves the buckets empty.
    void SetSize(std::int32_t slots) {
        const auto size = std::size_t(slots);
        buckets.assign(size, -1);
        keys.resize(size);
        values.resize(size);
        hashCodes.resize(size);
        next.resize(size);
    }

    std::int32_t FindIndex(const TKey& key) const {
        CheckKey(key);
        if (buckets.empty()) return -1;
        const std::int32_t hash = HashOf(key);
        std::int32_t slot = At(buckets, hash % std::int32_t(buckets.size()));
        while (slot >= 0 && !Holds(slot, hash, key)) slot = At(next, slot);
        return slot;
    }

    void Insert(const TKey& key, const TValue& value, bool add) {
        const std::int32_t found = FindIndex(key);
        if (found >= 0) {
            if (add) throw std::invalid_argument("Key already exists: " + comparer.NameOf(key));
            At(values, found) = value;
            RaiseVersion();
            return;
        }
        if (buckets.empty()) Initialize(0);
        // Growing moves the arrays, in which the arguments may lie.
        TKey newKey = key;
        TValue newValue = value;
        std::int32_t slot = freeList;
        if (freeCount > 0) {
            freeList = At(next, slot);
            freeCount--;
        } else {
            if (count == std::int32_t(keys.size())) Resize();
            slot = count++;
        }
        At(hashCodes, slot) = HashOf(newKey);
        At(keys, slot) = std::move(newKey);
        At(values, slot) = std::move(newValue);
        Link(slot);
        RaiseVersion();
    }

    // Puts the slot first in the chain of its bucket.
    void Link(std::int32_t slot) {
        std::int32_t& bucket = At(buckets, At(hashCodes, slot) % std::int32_t(buckets.size()));
        At(next, slot) = bucket;
        bucket = slot;
    }

    // Only when every slot is live.
    void Resize() {
        SetSize(PrimeHelper::ExpandPrime(count));
        for (std::int32_t slot = 0; slot < count; slot++) Link(slot);
    }

    // All lists are equally long; they are empty only when stored so. -1 ends a chain.
    std::vector<std::int32_t> buckets;    // the first slot of each chain
    std::vector<std::int32_t> hashCodes;  // -1 for a free slot
    std::vector<std::int32_t> next;       // of the same chain or of the free slots
    std::int32_t count = 0;               // slots in use or free again
    std::int32_t version = 0;
    std::int32_t freeList = -1;
    std::int32_t freeCount = 0;
    std::vector<TKey> keys;
    std::vector<TValue> values;
    Comparer comparer;
};
