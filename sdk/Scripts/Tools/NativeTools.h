#pragma once

#include <string>

// What the game asks of the machine that it runs on.
namespace NativeTools {

// The device's own id.
std::string IMEI();
// The program that installed the game.
std::string InstallerId();
void OpenURL(const std::string& link);
// The name behind the last "=" of a store link.
std::string BundleFromLink(const std::string& link);
// Starts the game that the link names, or opens the link when that isn't installed.
void OpenAppLink(const std::string& link);
// Whether a game is installed; it is started if wanted. None is where other games can't be looked up.
bool CheckPackageAppIsPresent(const std::string& package, bool launch);
// On a phone the game goes on without being seen; on a desktop it saves and ends.
void QuitApplication();
// The numbers of the system and of its programming interface, from the system's own description; all of that
// when it names none.
std::string getVersion();
std::string getNumVersion();

}  // namespace NativeTools
