/*
 * Declares the enumerations that the item code shares, each followed by a table that pairs its
 * members with their names and numbers. The tables repeat by hand the numbers that follow from the
 * order of declaration, so a member that is added, removed or moved has to be changed in both
 * places.
 */
#pragma once

#include "engine/base/Enumeration.h"

// The number also serves as a bit position: PlayerItems tests a storage's CategoryMask against 1
// shifted by it, so Resource, 3, answers to mask bit 8. Another order would change which storages
// hold what.
enum class ItemCategory : std::uint8_t { None, Currency, Tool, Resource, Product, Unique };
template <>
inline constexpr auto enumMembers<ItemCategory> = Members<ItemCategory>(
    {{"None", 0}, {"Currency", 1}, {"Tool", 2}, {"Resource", 3}, {"Product", 4}, {"Unique", 5}});

// What an addition does when the storage has too little room.
enum class ProcessMethod : std::uint8_t { Truncate, Reject, NoCheck };
template <>
inline constexpr auto enumMembers<ProcessMethod> =
    Members<ProcessMethod>({{"Truncate", 0}, {"Reject", 1}, {"NoCheck", 2}});

// How the HUD shows a change.
enum class DisplayType { Normal, Popup, DoNotShow, Hidden, Drop };
template <>
inline constexpr auto enumMembers<DisplayType> =
    Members<DisplayType>({{"Normal", 0}, {"Popup", 1}, {"DoNotShow", 2}, {"Hidden", 3}, {"Drop", 4}});

// Why an item changed.
enum class StatisticTag : std::uint8_t {
    // Nothing is numbered explicitly, so a tag inserted here would shift the later ones away from
    // their numbers in the table below.
    NONE,
    PURCHASE,
    QUEST_RANDOM_DROP,
    QUEST,
    DROP,
    LEVELUP,
    TUTORIAL,
    DAILY_BONUS,
    PROMO,
    FRIEND_REWARD,
    ACHIEVE,
    DEBUG,
    DIRECT_FOLLOW,
    VOTE_REQUEST,
    VOTE_FOLLOW,
    TOWN_NAMED,
    BUILD,
    REPAIR,
    BUILD_SPEEDUP,
    COMPLETE,
    RECIPE,
    RECIPE_SPEEDUP,
    DELIVERY_SPEEDUP,
    REFRESH,
    BUY,
    SELL,
    SLOTBUY,
    SALE,
    DESTROY,
    HIRE,
    ASK_HELP,
    FRIEND_GIFT
};
template <>
inline constexpr auto enumMembers<StatisticTag> = Members<StatisticTag>(
    {{"NONE", 0},           {"PURCHASE", 1},        {"QUEST_RANDOM_DROP", 2}, {"QUEST", 3},
     {"DROP", 4},           {"LEVELUP", 5},         {"TUTORIAL", 6},          {"DAILY_BONUS", 7},
     {"PROMO", 8},          {"FRIEND_REWARD", 9},   {"ACHIEVE", 10},          {"DEBUG", 11},
     {"DIRECT_FOLLOW", 12}, {"VOTE_REQUEST", 13},   {"VOTE_FOLLOW", 14},      {"TOWN_NAMED", 15},
     {"BUILD", 16},         {"REPAIR", 17},         {"BUILD_SPEEDUP", 18},    {"COMPLETE", 19},
     {"RECIPE", 20},        {"RECIPE_SPEEDUP", 21}, {"DELIVERY_SPEEDUP", 22}, {"REFRESH", 23},
     {"BUY", 24},           {"SELL", 25},           {"SLOTBUY", 26},          {"SALE", 27},
     {"DESTROY", 28},       {"HIRE", 29},           {"ASK_HELP", 30},         {"FRIEND_GIFT", 31}});
