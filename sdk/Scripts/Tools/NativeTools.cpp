#include "sdk/Scripts/Tools/NativeTools.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Links.h"

std::string NativeTools::IMEI() { return DeviceInfo::UniqueId(); }

void NativeTools::OpenURL(const std::string& link) { Links::Open(link); }

std::string NativeTools::BundleFromLink(const std::string& link) { return link.substr(link.rfind('=') + 1); }

void NativeTools::OpenAppLink(const std::string& link) { OpenURL(link); }

std::string NativeTools::getVersion() {
    const std::string& system = DeviceInfo::Get().operatingSystem;
    for (const std::string& word : Text::Split(Text::Split(system, '/')[0], ' ')) {
        if (std::all_of(word.begin(), word.end(), [](char c) { return c == '.' || (c >= '0' && c <= '9'); })) return word;
    }
    return system;
}
