#include "engine/device/DeviceInfo.h"

#include <SDL_cpuinfo.h>
#include <fmt/format.h>
#include <sys/random.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>

#include "engine/base/Text.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/Preferences.h"
#include "engine/device/WholeFile.h"

namespace {

constexpr const char* languages[][2] = {
    {"af", "Afrikaans"},  {"ar", "Arabic"},        {"eu", "Basque"},     {"be", "Belarusian"},
    {"bg", "Bulgarian"},  {"ca", "Catalan"},       {"zh", "Chinese"},    {"cs", "Czech"},
    {"da", "Danish"},     {"nl", "Dutch"},         {"en", "English"},    {"et", "Estonian"},
    {"fo", "Faroese"},    {"fi", "Finnish"},       {"fr", "French"},     {"de", "German"},
    {"el", "Greek"},      {"he", "Hebrew"},        {"hu", "Hungarian"},  {"is", "Icelandic"},
    {"id", "Indonesian"}, {"it", "Italian"},       {"ja", "Japanese"},   {"ko", "Korean"},
    {"lv", "Latvian"},    {"lt", "Lithuanian"},    {"nb", "Norwegian"},  {"nn", "Norwegian"},
    {"no", "Norwegian"},  {"pl", "Polish"},        {"pt", "Portuguese"}, {"ro", "Romanian"},
    {"ru", "Russian"},    {"sh", "SerboCroatian"}, {"sk", "Slovak"},     {"sl", "Slovenian"},
    {"es", "Spanish"},    {"sv", "Swedish"},       {"th", "Thai"},       {"tr", "Turkish"},
    {"uk", "Ukrainian"},  {"vi", "Vietnamese"},    {"hi", "Hindi"},
};

// The value of the first line "name: value" or "name=value".
std::string ValueIn(const char* path, std::string_view name) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(name)) continue;
        std::string value = Text::Trim(line.substr(line.find_first_of(":=") + 1));
        if (value.size() >= 2 && value.front() == '"') value = value.substr(1, value.size() - 2);
        return value;
    }
    return {};
}

std::string FirstLine(const char* path) {
    std::ifstream file(path);
    std::string line;
    std::getline(file, line);
    return Text::Trim(line);
}

void ReadLanguage(DeviceInfo& info) {
    std::string locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        locale = value;
        break;
    }
    info.language = "Unknown";
    info.culture = "iv";
    if (locale.empty() || locale.starts_with("C") || locale.starts_with("POSIX")) return;
    info.culture = locale.substr(0, 2);
    for (const auto& [code, name] : languages) {
        if (info.culture == code) info.language = name;
    }
    if (locale.starts_with("zh_CN")) info.language = "ChineseSimplified";
    if (locale.starts_with("zh_TW")) info.language = "ChineseTraditional";
}

DeviceInfo Read() {
    DeviceInfo info;
    info.model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (info.model.empty()) info.model = "Unknown";
    char name[256] = {};
    gethostname(name, sizeof name - 1);
    info.name = name;
    info.type = "Desktop";
    info.operatingSystem = ValueIn("/etc/os-release", "PRETTY_NAME");
    utsname system;
    if (info.operatingSystem.empty() && uname(&system) == 0) {
        info.operatingSystem = std::string(system.sysname) + " " + system.release;
    }
    info.processor = ValueIn("/proc/cpuinfo", "model name");
    info.processorFrequency = std::atoi(ValueIn("/proc/cpuinfo", "cpu MHz").c_str());
    info.systemMemory = SDL_GetSystemRAM();
    ReadLanguage(info);
    return info;
}

}  // namespace

const DeviceInfo& DeviceInfo::Get() {
    static const DeviceInfo info = Read();
    return info;
}

std::string DeviceInfo::UniqueId() {
    std::string path = Preferences::Folder() + "/device";
    std::string id = WholeFile::Read(path).value_or("");
    if (id.size() == 32) return id;
    unsigned char bytes[16] = {};
    if (getrandom(bytes, sizeof bytes, 0) != sizeof bytes) return {};
    id = fmt::format("{:02x}", fmt::join(bytes, ""));
    WholeFile::Write(path, id);
    return id;
}

ApplicationInfo ApplicationInfo::Get() {
    return {BuildSettings::Get("application.identifier"),
            BuildSettings::Get("application.version"),
            BuildSettings::Get("application.name"),
            BuildSettings::Get("application.installer"),
            "Unknown",
            "1.0",
            std::atoi(BuildSettings::Get("application.revision").c_str())};
}
