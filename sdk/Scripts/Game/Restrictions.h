#pragma once

#include "engine/base/Enumeration.h"
#include "engine/base/Flags.h"

// What the player can't do at present.
enum class MapRestrictions { None = 0, Clicks = 1, Zoom = 2, Move = 4, UI = 8, Map = 7, Everything = 15 };
template <>
inline constexpr bool isFlags<MapRestrictions> = true;
template <>
inline constexpr auto enumMembers<MapRestrictions> = Members<MapRestrictions>(
    {{"None", 0}, {"Clicks", 1}, {"Zoom", 2}, {"Move", 4}, {"UI", 8}, {"Map", 7}, {"Everything", 15}});
