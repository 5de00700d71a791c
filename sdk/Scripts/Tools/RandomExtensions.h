#pragma once

#include <utility>
#include <vector>

#include "engine/base/Random.h"

// Each helper draws from the shared source a fixed number of times, which scripted draws rely on.
namespace Extensions {

// One draw; none for an empty list.
template <class List>
typename List::value_type GetRandom(const List& list, const typename List::value_type& onEmpty = {}) {
    return list.empty() ? onEmpty : list[std::size_t(Random::Range(0, int(list.size())))];
}

// Takes one out of a list that isn't empty. One draw.
template <class T>
T TakeRandom(std::vector<T>& list) {
    const auto drawn = list.begin() + Random::Range(0, int(list.size()));
    T taken = std::move(*drawn);
    list.erase(drawn);
    return taken;
}

// A copy in random order. One draw for each element.
template <class List>
std::vector<typename List::value_type> GetRandomOrder(const List& list) {
    std::vector<typename List::value_type> result;
    for (const auto& element : list) {
        const auto place = std::size_t(Random::Range(0, int(result.size()) + 1));
        result.push_back(element);
        std::swap(result[place], result.back());
    }
    return result;
}

// Puts the list itself into random order. One draw for each element.
template <class T>
std::vector<T>& Shuffle(std::vector<T>& list) {
    std::vector<T> rest = std::exchange(list, {});
    while (!rest.empty()) list.push_back(TakeRandom(rest));
    return list;
}

}  // namespace Extensions
