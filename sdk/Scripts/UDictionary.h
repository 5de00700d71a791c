#pragma once

#include <any>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "sdk/Scripts/Other/SerializableDictionary.h"

// A dictionary whose author sees and edits two plain lists. All operations work on the map; whoever stores
// the dictionary calls BeforeStore first, whoever reads it calls AfterRestore then.
template <class TKey, class TValue>
class UDictionary {
public:
    using Pair = std::pair<TKey, TValue>;

    std::vector<TKey> keys;
    std::vector<TValue> values;

    virtual ~UDictionary() = default;

    void Fields(FieldVisitor& fields) { fields("keys", keys)("values", values); }

    // Throws at a repeated key or a key without a value; the entries before it stay.
    virtual void AfterRestore() {
        dictionary.clear();
        for (std::size_t i = 0; i < keys.size(); i++) Add(keys[i], values.at(i));
    }
    virtual void BeforeStore() {
        keys.clear();
        values.clear();
        for (const auto& [key, value] : dictionary) {
            keys.push_back(key);
            values.push_back(value);
        }
    }

    // Throws for an absent key.
    const TValue& Item(const TKey& key) const { return dictionary.at(key); }
    void SetItem(const TKey& key, const TValue& value) { dictionary[key] = value; }
    // Throws when the key is already present.
    void Add(const TKey& key, const TValue& value) {
        if (ContainsKey(key)) throw std::invalid_argument("the dictionary already holds this key");
        dictionary[key] = value;
    }
    void Add(const Pair& pair) { Add(pair.first, pair.second); }
    bool ContainsKey(const TKey& key) const { return dictionary.contains(key); }
    bool Contains(const Pair& pair) const {
        const auto found = dictionary.find(pair.first);
        return found != dictionary.end() && found->second == pair.second;
    }
    bool TryGetValue(const TKey& key, TValue& value) const {
        const auto found = dictionary.find(key);
        value = found == dictionary.end() ? TValue() : found->second;
        return found != dictionary.end();
    }
    bool Remove(const TKey& key) { return dictionary.erase(key); }
    // The value doesn't matter.
    bool Remove(const Pair& pair) { return Remove(pair.first); }
    // The lists stay until the next store.
    void Clear() { dictionary.clear(); }
    int Count() const { return int(dictionary.size()); }
    auto begin() const { return dictionary.begin(); }
    auto end() const { return dictionary.end(); }

    // Writes the entries over those of the array, which must be long enough. Its elements may be of type
    // std::any.
    template <class Element>
    void CopyTo(std::vector<Element>& array, int index) const {
        CheckRoom(index, array.size(), Count());
        for (const auto& [key, value] : dictionary) array[std::size_t(index++)] = Pair(key, value);
    }

    // For callers who don't know the types. A key or value of another type does nothing and finds nothing.
    std::any ItemOf(const std::any& key) const {
        const TKey* typed = std::any_cast<TKey>(&key);
        return typed ? std::any(Item(*typed)) : std::any();
    }
    void SetItemOf(const std::any& key, const std::any& value) {
        const TKey* typedKey = std::any_cast<TKey>(&key);
        const TValue* typedValue = std::any_cast<TValue>(&value);
        if (typedKey && typedValue) SetItem(*typedKey, *typedValue);
    }
    void AddOf(const std::any& key, const std::any& value) {
        const TKey* typedKey = std::any_cast<TKey>(&key);
        const TValue* typedValue = std::any_cast<TValue>(&value);
        if (typedKey && typedValue) Add(*typedKey, *typedValue);
    }
    bool ContainsOf(const std::any& key) const {
        const TKey* typed = std::any_cast<TKey>(&key);
        return typed && ContainsKey(*typed);
    }
    void RemoveOf(const std::any& key) {
        if (const TKey* typed = std::any_cast<TKey>(&key)) Remove(*typed);
    }

protected:
    OrderedMap<TKey, TValue> dictionary;
};
