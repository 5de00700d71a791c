#pragma once

#include "engine/base/Enumeration.h"

enum class EntityState : std::uint8_t { NONE, BUILD, UPGRADE, IDLE, PRODUCE, MOVE, ATTACK, BROKEN, STATIC };
template <>
inline constexpr auto enumMembers<EntityState> = Members<EntityState>({{"NONE", 0},
                                                                       {"BUILD", 1},
                                                                       {"UPGRADE", 2},
                                                                       {"IDLE", 3},
                                                                       {"PRODUCE", 4},
                                                                       {"MOVE", 5},
                                                                       {"ATTACK", 6},
                                                                       {"BROKEN", 7},
                                                                       {"STATIC", 8}});

enum class EntityCategory : std::uint8_t {
    None,
    House,
    Factory,
    Farm,
    Customer,
    Garbage,
    Clicker,
    Road,
    Decoration,
    Administration,
    Yard,
    Animal,
    Plant,
    Fence
};
template <>
inline constexpr auto enumMembers<EntityCategory> = Members<EntityCategory>({{"None", 0},
                                                                             {"House", 1},
                                                                             {"Factory", 2},
                                                                             {"Farm", 3},
                                                                             {"Customer", 4},
                                                                             {"Garbage", 5},
                                                                             {"Clicker", 6},
                                                                             {"Road", 7},
                                                                             {"Decoration", 8},
                                                                             {"Administration", 9},
                                                                             {"Yard", 10},
                                                                             {"Animal", 11},
                                                                             {"Plant", 12},
                                                                             {"Fence", 13}});
