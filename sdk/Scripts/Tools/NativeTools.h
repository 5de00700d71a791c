#pragma once

#include <string>

// What the game asks of the machine that it runs on.
namespace NativeTools {

// The device's own id.
std::string IMEI();
void OpenURL(const std::string& link);
// The name behind the last "=" of a store link.
std::string BundleFromLink(const std::string& link);
// Here no other games can be looked up, so the link is opened.
void OpenAppLink(const std::string& link);
// The number in the system's own description.
std::string getVersion();

}  // namespace NativeTools
