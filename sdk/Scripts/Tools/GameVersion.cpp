#include "sdk/Scripts/Tools/GameVersion.h"

#include <cmath>
#include <stdexcept>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/device/DeviceInfo.h"

namespace {

int ParsePart(std::string_view text) {
    if (std::optional<int> number = ParseInteger<int>(text)) return *number;
    throw std::invalid_argument("Not a part of a version: \"" + std::string(text) + "\"");
}

}  // namespace

GameVersion GameVersion::_current;

GameVersion::GameVersion(std::string_view text) {
    std::size_t first = text.find_first_of(".,");
    Major = ParsePart(text.substr(0, first));
    if (first == std::string_view::npos) return;
    text.remove_prefix(first + 1);
    Minor = ParsePart(text.substr(0, text.find_first_of(".,")));
}

GameVersion GameVersion::Current() {
    if (_current.IsDefined()) return _current;
    std::string version = ApplicationInfo::Get().version;
    if (!version.empty()) _current = GameVersion(version);
    return _current;
}

std::string GameVersion::ToString() const {
    return std::to_string(Major) + "." + std::to_string(Minor);
}

bool GameVersion::operator==(float number) const {
    double fraction = Minor;
    for (int rest = Minor; rest != 0; rest /= 10) fraction /= 10;
    return std::abs(Major + fraction - double(number)) < 0.001;
}

void GameVersion::Fields(FieldVisitor& fields) {
    fields("Major", Major)("Minor", Minor);
}
