#pragma once

#include <string>

#include "sdk/Scripts/Plugins/PlatformService.h"

// Which other games there are on the device, by the names of their packages.
class InstalledGames : public PlatformService<InstalledGames> {
public:
    virtual ~InstalledGames() = default;
    virtual bool IsInstalled(const std::string& package) const = 0;
    // False when it can't be started.
    virtual bool Launch(const std::string& package) = 0;
};
