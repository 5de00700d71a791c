/*
 * Passes the game's questions and wishes on to the engine and to the list of installed games,
 * keeping no state of its own. A store link is first tried as an installed game and only then
 * opened as a link.
 */
#include "sdk/Scripts/Tools/NativeTools.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/device/Application.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Links.h"
#include "sdk/Scripts/Plugins/InstalledGames.h"

std::string NativeTools::IMEI() {
    return DeviceInfo::UniqueId();
}

std::string NativeTools::InstallerId() {
    return ApplicationInfo::Get().installer;
}

void NativeTools::OpenURL(const std::string& link) {
    Links::Open(link);
}

std::string NativeTools::BundleFromLink(const std::string& link) {
    // Without a "=" the search gives npos, and adding 1 wraps to 0, so the whole link is returned.
    return link.substr(link.rfind('=') + 1);
}

void NativeTools::OpenAppLink(const std::string& link) {
    // A game that is installed but fails to start also leads to the link.
    if (!CheckPackageAppIsPresent(BundleFromLink(link), true)) OpenURL(link);
}

bool NativeTools::CheckPackageAppIsPresent(const std::string& package, bool launch) {
    InstalledGames* games = InstalledGames::Get();
    // The order matters: nothing is started unless it is installed, and with `launch` the answer
    // is whether the start worked.
    return games && games->IsInstalled(package) && (!launch || games->Launch(package));
}

void NativeTools::QuitApplication() {
    DeviceInfo::Get().type == "Desktop" ? Application::Quit() : Application::GoToBackground();
}

std::string NativeTools::getVersion() {
    const std::string& system = DeviceInfo::Get().operatingSystem;
    // Of "Android OS 9 / API-28" only the part before the slash is searched, and "9" is found.
    for (const std::string& word : Text::Split(Text::Split(system, '/')[0], ' ')) {
        if (std::all_of(word.begin(), word.end(), [](char c) { return c == '.' || (c >= '0' && c <= '9'); }))
            return word;
    }
    return system;
}

std::string NativeTools::getNumVersion() {
    const std::string& system = DeviceInfo::Get().operatingSystem;
    for (const std::string& word : Text::Split(system, ' ')) {
        std::vector<std::string> parts = Text::Split(word, '-');
        // "API-28" gives "28"; a word with a second hyphen doesn't match.
        if (parts.size() == 2 && parts[0] == "API") return parts[1];
    }
    return system;
}
