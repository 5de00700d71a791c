#pragma once

#include <type_traits>

// Enumerations whose members are single bits are joined and tested with the operators of whole numbers:
//
//     template <> inline constexpr bool isFlags<Restrictions> = true;
//     if (Has(restrictions, Restrictions::Clicks)) …
template <class E>
inline constexpr bool isFlags = false;

template <class E>
requires isFlags<E>
constexpr E operator|(E a, E b) {
    return E(std::underlying_type_t<E>(a) | std::underlying_type_t<E>(b));
}
template <class E>
requires isFlags<E>
constexpr E operator&(E a, E b) {
    return E(std::underlying_type_t<E>(a) & std::underlying_type_t<E>(b));
}
template <class E>
requires isFlags<E>
constexpr E operator~(E a) {
    return E(~std::underlying_type_t<E>(a));
}
template <class E>
requires isFlags<E>
constexpr E& operator|=(E& a, E b) {
    return a = a | b;
}
template <class E>
requires isFlags<E>
constexpr E& operator&=(E& a, E b) {
    return a = a & b;
}
// Whether the two have a bit in common.
template <class E>
requires isFlags<E>
constexpr bool Has(E value, E flags) {
    return (value & flags) != E();
}
