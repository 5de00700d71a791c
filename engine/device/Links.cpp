#include "engine/device/Links.h"

#include <cctype>

#include "engine/base/Log.h"
#include "engine/device/Program.h"

namespace {

constexpr const char* opener = "xdg-open";

}  // namespace

bool Links::Open(const std::string& link) {
    // What begins like an option or a file name is not for the opener.
    std::size_t scheme = link.find(':');
    if (scheme == 0 || scheme == std::string::npos || !std::isalpha(static_cast<unsigned char>(link[0])) ||
        link.find('\0') != std::string::npos) {
        Log::Error("Not a link: " + link);
        return false;
    }
    if (Program::Start({opener, link})) return true;
    Log::Warning("This system has no program that opens links.");
    return false;
}

bool Links::CanOpen() {
    return Program::Exists(opener);
}
