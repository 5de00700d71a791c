/*
 * Reads the banner server's address from the build settings.
 */
#include "sdk/Scripts/Config/BannerRouterConfig.h"

#include "engine/device/BuildSettings.h"

const std::string& BannerRouterConfig::serverURL() {
    return BuildSettings::Get("banners.address");
}
