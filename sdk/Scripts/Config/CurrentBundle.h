#pragma once

#include <string>

#include "engine/base/Enumeration.h"

// Stores and platforms; each has a bit of its own.
enum class PlatformType {
    NONE = 0,
    ANDROID = 1,
    AMAZON = 2,
    IOS = 4,
    WEB = 8,
    EDITOR = 16,
    BAZAAR = 32,
    SAMSUNG = 64,
    XIAOMI = 128
};
template <>
inline constexpr auto enumMembers<PlatformType> = Members<PlatformType>({{"NONE", 0},
                                                                         {"ANDROID", 1},
                                                                         {"AMAZON", 2},
                                                                         {"IOS", 4},
                                                                         {"WEB", 8},
                                                                         {"EDITOR", 16},
                                                                         {"BAZAAR", 32},
                                                                         {"SAMSUNG", 64},
                                                                         {"XIAOMI", 128}});

// The running build.
namespace CurrentBundle {

std::string version();
std::string identifier();
std::string name();
// A number that grows with each build that is published.
int revision();
// The store from which the game came.
PlatformType platform();
void SetPlatform(PlatformType platform);
// Build and device in a few lines, for reports. The log gets them without what tells one player from another.
std::string fullInfo(bool withIds = true);

}  // namespace CurrentBundle
