#include "engine/device/BuildSettings.h"

#include <map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/WholeFile.h"

namespace {

using Values = std::map<std::string, std::string, std::less<>>;

Values& GetValues() {
    static Values values;
    return values;
}

}  // namespace

bool BuildSettings::Open(const std::string& path) {
    Values& values = GetValues();
    values.clear();
    std::optional<std::string> content = WholeFile::Read(path);
    if (!content) {
        Log::Error("There are no build settings at " + path);
        return false;
    }
    for (const std::string& line : Text::Split(*content, '\n')) {
        std::size_t middle = line.find('=');
        if (line.starts_with('#') || middle == std::string::npos) continue;
        values[Text::Trim(line.substr(0, middle))] = Text::Trim(line.substr(middle + 1));
    }
    return true;
}

const std::string& BuildSettings::Get(std::string_view name) {
    Values& values = GetValues();
    auto value = values.find(name);
    if (value == values.end()) {
        Log::Error("The build setting \"" + std::string(name) + "\" is missing.");
        value = values.emplace(name, "").first;
    }
    return value->second;
}
