#pragma once

#include <algorithm>
#include <concepts>
#include <cstddef>
#include <iterator>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

// Small helpers over lists (vectors, arrays, spans) and dictionaries (standard maps, OrderedMap).
//
// Positions are `int`, -1 stands for "nowhere". Reads and searches answer an unfit position or an empty list
// with a fallback. The helpers' own searches run from the end of a list and find the last match; those that
// change or compare lists find the first. A shared record equals another when their contents do, if its class
// has an `==`.
namespace Extensions {

template <class Collection>
concept Dictionary = requires {
    typename Collection::mapped_type;
};

namespace Detail {

template <class T>
bool Same(const T& left, const T& right) {
    return left == right;
}

template <class T>
bool Same(const std::shared_ptr<T>& left, const std::shared_ptr<T>& right) {
    if constexpr (requires { bool(*left == *right); })
        return left && right ? *left == *right : left == right;
    else
        return left == right;
}

template <class List>
int FirstIndexOf(const List& list, const typename List::value_type& value) {
    const int count = int(list.size());
    for (int i = 0; i < count; i++)
        if (Same(list[std::size_t(i)], value)) return i;
    return -1;
}

// Throws unless 0 <= index < end.
void CheckIndex(int index, std::size_t end);

template <class T>
void MakeNew(T&) {}

template <class T>
void MakeNew(std::shared_ptr<T>& value) {
    value = std::make_shared<T>();
}

}  // namespace Detail

// ---- Reading a list ----

template <class List>
bool IsInRange(const List& list, int index) {
    return index >= 0 && std::size_t(index) < list.size();
}

// Also of a list that is none.
template <class List>
int CountSafe(const List* list) {
    return list ? int(list->size()) : 0;
}

template <class List>
typename List::value_type Get(const List& list, int index, const typename List::value_type& fallback = {}) {
    return IsInRange(list, index) ? list[std::size_t(index)] : fallback;
}

// The nearest element when the position lies outside.
template <class List>
typename List::value_type GetClamped(const List& list, int index,
                                     const typename List::value_type& fallback = {}) {
    return Get(list, std::max(0, std::min(index, int(list.size()) - 1)), fallback);
}

template <class List>
typename List::value_type First(const List& list, const typename List::value_type& fallback = {}) {
    return Get(list, 0, fallback);
}

template <class List>
typename List::value_type Last(const List& list, const typename List::value_type& fallback = {}) {
    return Get(list, int(list.size()) - 1, fallback);
}

// The element that comes before all others when `isBefore` sorts them.
template <class List,
          std::predicate<const typename List::value_type&, const typename List::value_type&> Condition>
typename List::value_type First(const List& list, Condition isBefore,
                                const typename List::value_type& fallback = {}) {
    const auto first = std::min_element(list.begin(), list.end(), isBefore);
    return first == list.end() ? fallback : *first;
}

// A list of rows that are equally long.
template <class T>
bool IsInRange(const std::vector<std::vector<T>>& rows, int row, int column) {
    return IsInRange(rows, row) && IsInRange(rows[std::size_t(row)], column);
}

template <class T>
T Get(const std::vector<std::vector<T>>& rows, int row, int column,
      const std::type_identity_t<T>& fallback = {}) {
    return IsInRange(rows, row, column) ? rows[std::size_t(row)][std::size_t(column)] : fallback;
}

// ---- Searching a list, from its end ----

template <class List, std::predicate<const typename List::value_type&> Condition>
int IndexOf(const List& list, Condition condition) {
    int index = int(list.size()) - 1;
    while (index >= 0 && !condition(list[std::size_t(index)])) index--;
    return index;
}

template <class List>
int IndexOf(const List& list, const typename List::value_type& value) {
    return IndexOf(list, [&](const auto& element) { return Detail::Same(element, value); });
}

template <class List, std::predicate<const typename List::value_type&> Condition>
bool Contains(const List& list, Condition condition) {
    return IndexOf(list, condition) >= 0;
}

template <class List>
bool Contains(const List& list, const typename List::value_type& value) {
    return IndexOf(list, value) >= 0;
}

// Objects are also found by a pointer through which they may only be read.
template <class List, class T>
requires std::convertible_to<typename List::value_type, const T*>
bool Contains(const List& list, const T* object) {
    return Contains(list, [=](const T* element) { return element == object; });
}

// Whether the list holds at least one of the values.
template <class List, class Values>
requires std::same_as<typename List::value_type, typename Values::value_type>
bool Contains(const List& list, const Values& values) {
    return Contains(values, [&](const auto& value) { return Contains(list, value); });
}

// ---- Changing a list ----

template <class List>
void AddOnce(List& list, const typename List::value_type& value) {
    if (Detail::FirstIndexOf(list, value) < 0) list.push_back(value);
}

template <class List>
void AddNotNull(List& list, const typename List::value_type& value) {
    if (value) list.push_back(value);
}

// Replaces the element at the position; the position behind the last one appends. Throws for all others.
template <class List>
void Set(List& list, int index, const typename List::value_type& value) {
    Detail::CheckIndex(index, list.size() + 1);
    if (IsInRange(list, index))
        list[std::size_t(index)] = value;
    else
        list.push_back(value);
}

// The element at the position; the position behind the last one appends `added` first. Throws for all others.
template <class List>
typename List::reference GetOrInsert(List& list, int index, const typename List::value_type& added = {}) {
    Detail::CheckIndex(index, list.size() + 1);
    if (!IsInRange(list, index)) list.push_back(added);
    return list[std::size_t(index)];
}

// The first element equal to `from` becomes `to`.
template <class List>
requires(!Dictionary<List>) void Replace(List& list, const typename List::value_type& from,
                                         const typename List::value_type& to) {
    const int index = Detail::FirstIndexOf(list, from);
    if (index >= 0) list[std::size_t(index)] = to;
}

// By position. A negative one changes nothing, one beyond the list throws.
template <class List>
void Exchange(List& list, int index1, int index2) {
    if (index1 < 0 || index2 < 0) return;
    Detail::CheckIndex(index1, list.size());
    Detail::CheckIndex(index2, list.size());
    std::swap(list[std::size_t(index1)], list[std::size_t(index2)]);
}

// The first occurrences of two values change places, if the list holds both. In a list of `int`, give
// positions.
template <class List>
requires(!std::same_as<typename List::value_type, int>) void Exchange(List& list,
                                                                      typename List::value_type first,
                                                                      typename List::value_type second) {
    const int index1 = Detail::FirstIndexOf(list, first), index2 = Detail::FirstIndexOf(list, second);
    if (index1 < 0 || index2 < 0) return;
    list[std::size_t(index1)] = std::move(second);
    list[std::size_t(index2)] = std::move(first);
}

// ---- Making a new list ----

template <class List, class Excluded>
std::vector<typename List::value_type> Except(const List& list, const Excluded& excluded) {
    std::vector<typename List::value_type> rest;
    for (const auto& element : list)
        if (Detail::FirstIndexOf(excluded, element) < 0) rest.push_back(element);
    return rest;
}

// What the selector makes of each element, in the same order. It meets the elements of a list from the last
// to the first, those of a dictionary from the first on.
template <class Sequence, class Selector>
auto Select(const Sequence& source, Selector selector) {
    std::vector<std::decay_t<decltype(selector(*source.begin()))>> results;
    results.reserve(source.size());
    if constexpr (std::random_access_iterator<decltype(source.begin())>) {
        for (auto element = source.end(); element != source.begin();) results.push_back(selector(*--element));
        std::reverse(results.begin(), results.end());
    } else {
        for (const auto& element : source) results.push_back(selector(element));
    }
    return results;
}

// ((first . second) . third) …; the type's default for an empty list.
template <class List, class Join>
typename List::value_type Aggregate(const List& list, Join join) {
    typename List::value_type result = First(list);
    for (std::size_t i = 1; i < list.size(); i++) result = join(result, list[i]);
    return result;
}

// Applies a function to a value in the middle of an expression.
template <class Source, class Operator>
auto DoWith(const Source& source, Operator apply) {
    return apply(source);
}

template <class Sequence>
auto ToList(const Sequence& source) {
    return std::vector<typename Sequence::value_type>(source.begin(), source.end());
}

// ---- Dictionaries ----

// An existing entry keeps its value.
template <Dictionary Map>
void AddOnce(Map& dictionary, const typename Map::key_type& key, const typename Map::mapped_type& value) {
    if (dictionary.find(key) == dictionary.end()) dictionary[key] = value;
}

template <Dictionary Map>
void Replace(Map& dictionary, const typename Map::key_type& key, const typename Map::mapped_type& value) {
    dictionary[key] = value;
}

// The value of the key, which is added with the value `added` when absent.
template <Dictionary Map>
typename Map::mapped_type& Request(Map& dictionary, const typename Map::key_type& key,
                                   const typename Map::mapped_type& added = {}) {
    AddOnce(dictionary, key, added);
    return dictionary.find(key)->second;
}

// Never changes the dictionary.
template <Dictionary Map>
typename Map::mapped_type GetOrDefault(const Map& dictionary, const typename Map::key_type& key,
                                       const typename Map::mapped_type& fallback = {}) {
    const auto found = dictionary.find(key);
    return found == dictionary.end() ? fallback : found->second;
}

// The value of the key, which is added with a fresh value (also a fresh shared record) when absent.
template <Dictionary Map>
typename Map::mapped_type& GetOrNew(Map& dictionary, const typename Map::key_type& key) {
    const auto found = dictionary.find(key);
    if (found != dictionary.end()) return found->second;
    typename Map::mapped_type& added = dictionary[key];
    Detail::MakeNew(added);
    return added;
}

}  // namespace Extensions
