#pragma once

#include <cstdint>

#include "engine/base/Enumeration.h"

enum class QuestTaskType : std::uint8_t {
    None,
    Items_Get,
    Items_Sell,
    Items_Use,
    Entity_Get,
    Entity_Use,
    Special
};
template <>
inline constexpr auto enumMembers<QuestTaskType> = Members<QuestTaskType>({{"None", 0},
                                                                           {"Items_Get", 1},
                                                                           {"Items_Sell", 2},
                                                                           {"Items_Use", 3},
                                                                           {"Entity_Get", 4},
                                                                           {"Entity_Use", 5},
                                                                           {"Special", 6}});

enum class QuestRewardType : std::uint8_t { None, Items, Unlock, Achievment };
template <>
inline constexpr auto enumMembers<QuestRewardType> =
    Members<QuestRewardType>({{"None", 0}, {"Items", 1}, {"Unlock", 2}, {"Achievment", 3}});

enum class QuestRewardVisibility : std::uint8_t { None, Normal, Hidden, Mystery };
template <>
inline constexpr auto enumMembers<QuestRewardVisibility> =
    Members<QuestRewardVisibility>({{"None", 0}, {"Normal", 1}, {"Hidden", 2}, {"Mystery", 3}});

// The kind of holder that an order belongs to.
enum class QuestType : std::uint8_t { None, Citizen, Board, Boat, Camelcade, Test, Roulette };
template <>
inline constexpr auto enumMembers<QuestType> = Members<QuestType>(
    {{"None", 0}, {"Citizen", 1}, {"Board", 2}, {"Boat", 3}, {"Camelcade", 4}, {"Test", 5}, {"Roulette", 6}});

enum class QuestComplexity : std::uint8_t { None, Premade, Tutorial, Easy, Normal, Challenge };
template <>
inline constexpr auto enumMembers<QuestComplexity> = Members<QuestComplexity>(
    {{"None", 0}, {"Premade", 1}, {"Tutorial", 2}, {"Easy", 3}, {"Normal", 4}, {"Challenge", 5}});

enum class QuestState : std::uint8_t { None, Pending, Active, Complete };
template <>
inline constexpr auto enumMembers<QuestState> =
    Members<QuestState>({{"None", 0}, {"Pending", 1}, {"Active", 2}, {"Complete", 3}});
