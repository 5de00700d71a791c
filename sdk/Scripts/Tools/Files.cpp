#include "sdk/Scripts/Tools/Files.h"

#include <stdexcept>

#include "engine/content/Content.h"
#include "engine/device/WholeFile.h"

std::string Files::LoadFromFile(const std::string& path) {
    constexpr std::string_view resources = "/Resources";
    std::optional<std::string> text;
    if (!path.starts_with(resources)) {
        text = WholeFile::Read(Content::Path("") + path);
    } else if (path.size() > resources.size()) {
        text = Content::Text(path.substr(resources.size() + 1));
    }
    if (text) return *text;
    throw std::runtime_error("There is no file \"" + path + "\"");
}
