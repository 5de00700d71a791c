#pragma once

#include <string>

// Where the banners of other games come from; the value comes from the build settings.
class BannerRouterConfig {
public:
    // The base address, with a separator at its end. Empty when there is no such server.
    static const std::string& serverURL();
};
