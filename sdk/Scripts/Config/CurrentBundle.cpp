/*
 * Gives the identity of the running build and composes the report text about build and device. The
 * store is read from the build settings on first use and kept in a static, unless SetPlatform has
 * set it before. The report draws on that store, the language, the social id and the purchase
 * record.
 */
#include "sdk/Scripts/Config/CurrentBundle.h"

#include <fmt/format.h>

#include "engine/base/Static.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/DeviceInfo.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Social/SocialManager.h"

namespace {
Static<PlatformType> store = PlatformType::NONE;
}

std::string CurrentBundle::version() {
    return ApplicationInfo::Get().version;
}
std::string CurrentBundle::identifier() {
    return ApplicationInfo::Get().identifier;
}
std::string CurrentBundle::name() {
    return ApplicationInfo::Get().productName;
}
int CurrentBundle::revision() {
    return ApplicationInfo::Get().revision;
}

// The name is matched against the enumeration: "AMAZON" gives 2. An unknown name gives NONE, which
// also marks the store as not yet read, so the settings are asked again at the next call.
// SetPlatform(NONE) has the same effect.
PlatformType CurrentBundle::platform() {
    // No store runs on this machine that could be asked; the build knows for which it was made.
    if (store == PlatformType::NONE) {
        const std::string& name = BuildSettings::Get("application.store");
        store = PlatformType(EnumTypeOf<PlatformType>().ValueOf(name).value_or(0));
    }
    return store;
}

void CurrentBundle::SetPlatform(PlatformType platform) {
    store = platform;
}

std::string CurrentBundle::fullInfo(bool withIds) {
    const DeviceInfo& device = DeviceInfo::Get();
    ApplicationInfo build = ApplicationInfo::Get();
    std::string id = DeviceInfo::UniqueId();
    std::string text = fmt::format("device: {} {} {} proc: {} \r\n", device.model, device.name, device.type,
                                   device.processor);
    text += fmt::format("lang: device:{} game:{}\r\n", device.language, NameOf(Language::CurrentLanguage()));
    text += fmt::format("memory: base {} video {} \r\n", device.systemMemory, device.graphicsMemory);
    text += fmt::format("proc: {} MHz os: {}\r\n", device.processorFrequency, device.operatingSystem);
    text += fmt::format("bundle: {} v.{}({}) for {} u{}\r\n", build.identifier, build.version, build.revision,
                        NameOf(platform()), build.engineVersion);
    text += fmt::format("inst: {} - {}  {}\r\n", build.installer, build.installMode, build.identifier);
    // Device id, social id and purchase totals come after this point. Anything that identifies the
    // player has to be added below it.
    if (!withIds) return text;
    // The one device id fills both places.
    text += fmt::format("UDID: {} \r\nIMEI: {}  \r\n", id, id);
    std::string socialId = SocialManager::id();
    text += fmt::format("FBID: {} IAP: amo: {} pcs:{}\r\n", socialId.empty() ? "n/c" : socialId,
                        BankBundles::BuySum(), BankBundles::BuyCount());
    return text;
}
