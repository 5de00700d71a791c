#pragma once

#include <cstdint>

#include "engine/base/Enumeration.h"

// The pictures in the bubbles over buildings, plants and people.
enum class Icons : std::uint8_t {
    noone,
    ok,
    cancel,
    defaultItem,
    basket_start,
    hand,
    handPoint,
    arrowDown,
    arrowRight,
    wateringCan,
    foodSack,
    idleIcon,
    coinIcon,
    goodsIcon,
    citizen,
    area,
    people,
    basket_collect,
    wip,
    flip
};
template <>
inline constexpr auto enumMembers<Icons> = Members<Icons>(
    {{"noone", 0},     {"ok", 1},        {"cancel", 2},          {"defaultItem", 3}, {"basket_start", 4},
     {"hand", 5},      {"handPoint", 6}, {"arrowDown", 7},       {"arrowRight", 8},  {"wateringCan", 9},
     {"foodSack", 10}, {"idleIcon", 11}, {"coinIcon", 12},       {"goodsIcon", 13},  {"citizen", 14},
     {"area", 15},     {"people", 16},   {"basket_collect", 17}, {"wip", 18},        {"flip", 19}});
