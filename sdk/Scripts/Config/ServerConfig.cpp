/*
 * Builds the server's addresses from the build settings; the profile address stays empty when the
 * base address is.
 */
#include "sdk/Scripts/Config/ServerConfig.h"

#include "engine/device/BuildSettings.h"

const std::string& ServerConfig::uServer() {
    return BuildSettings::Get("server.address");
}
std::string ServerConfig::profileURL() {
    return uServer().empty() ? "" : uServer() + "profiles/";
}
const std::string& ServerConfig::Sole() {
    return BuildSettings::Get("server.salt");
}
