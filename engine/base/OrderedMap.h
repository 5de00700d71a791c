#pragma once

#include <list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>

// A map that is walked in the order in which its keys came; replacing a value keeps its place. Used wherever
// order shows: saves, archives, ties. References to values stay valid until their own key is erased. Named
// like the standard maps, since it stands in for them.
template <class K, class V>
class OrderedMap {
public:
    using key_type = K;
    using mapped_type = V;
    using value_type = std::pair<const K, V>;
    using iterator = typename std::list<value_type>::iterator;
    using const_iterator = typename std::list<value_type>::const_iterator;
    using Lookup = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, K>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> list) {
        for (const value_type& entry : list) (*this)[entry.first] = entry.second;
    }
    OrderedMap(const OrderedMap& other) : entries(other.entries) { BuildIndex(); }
    OrderedMap(OrderedMap&& other) noexcept { swap(other); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        swap(other);
        return *this;
    }

    void swap(OrderedMap& other) noexcept {
        entries.swap(other.entries);
        index.swap(other.index);
    }

    iterator begin() { return entries.begin(); }
    iterator end() { return entries.end(); }
    const_iterator begin() const { return entries.begin(); }
    const_iterator end() const { return entries.end(); }
    std::size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }

    iterator find(const Lookup& key) {
        if (!index.empty()) {
            auto found = index.find(key);
            return found == index.end() ? entries.end() : found->second;
        }
        iterator entry = entries.begin();
        while (entry != entries.end() && !(entry->first == key)) ++entry;
        return entry;
    }
    const_iterator find(const Lookup& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    bool contains(const Lookup& key) const { return find(key) != end(); }

    // A new key comes last, with a default value.
    V& operator[](const Lookup& key) {
        iterator found = find(key);
        if (found != entries.end()) return found->second;
        entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::forward_as_tuple());
        iterator added = std::prev(entries.end());
        if (!index.empty()) {
            index.emplace(added->first, added);
        } else if (entries.size() > searchedInTurn) {
            BuildIndex();
        }
        return added->second;
    }
    V& at(const Lookup& key) {
        iterator found = find(key);
        if (found == entries.end()) throw std::out_of_range("OrderedMap: no such key");
        return found->second;
    }
    const V& at(const Lookup& key) const { return const_cast<OrderedMap*>(this)->at(key); }

    // Answers the entry that follows.
    iterator erase(const_iterator entry) {
        index.erase(entry->first);
        return entries.erase(entry);
    }
    bool erase(const Lookup& key) {
        iterator found = find(key);
        if (found == entries.end()) return false;
        erase(const_iterator(found));
        return true;
    }
    void clear() {
        index.clear();
        entries.clear();
    }

    // Equal maps hold equal entries in the same order.
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    // Most maps are a handful of keys, where looking at each is quicker than hashing.
    static constexpr std::size_t searchedInTurn = 12;

    void BuildIndex() {
        index.clear();
        if (entries.size() <= searchedInTurn) return;
        for (iterator entry = entries.begin(); entry != entries.end(); ++entry)
            index.emplace(entry->first, entry);
    }

    std::list<value_type> entries;
    std::unordered_map<Lookup, iterator> index;  // empty for small maps
};

using TextMap = OrderedMap<std::string, std::string>;
