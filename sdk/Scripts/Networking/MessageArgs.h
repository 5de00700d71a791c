#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Enumeration.h"
#include "engine/base/OrderedMap.h"

// The parameters of a request to the game server. Their names are the names of the form's fields, and their
// order here is the order in which they are signed.
enum class StoreParamName : std::uint8_t {
    NONE,
    userID,
    MODE,
    FOLDER,
    Bundle,
    Platform,
    AppVersion,
    URL,
    Level
};
template <>
inline constexpr auto enumMembers<StoreParamName> = Members<StoreParamName>({{"NONE", 0},
                                                                             {"userID", 1},
                                                                             {"MODE", 2},
                                                                             {"FOLDER", 3},
                                                                             {"Bundle", 4},
                                                                             {"Platform", 5},
                                                                             {"AppVersion", 6},
                                                                             {"URL", 7},
                                                                             {"Level", 8}});

enum class ServerModeName : std::uint8_t { NONE, SAVE, PROFILE, DROP, FILE, CLOUD };
template <>
inline constexpr auto enumMembers<ServerModeName> = Members<ServerModeName>(
    {{"NONE", 0}, {"SAVE", 1}, {"PROFILE", 2}, {"DROP", 3}, {"FILE", 4}, {"CLOUD", 5}});

using MessageArgs = OrderedMap<StoreParamName, std::string>;
