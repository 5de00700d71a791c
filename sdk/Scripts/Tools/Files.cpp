#include "sdk/Scripts/Tools/Files.h"

#include <stdexcept>

#include "engine/content/Content.h"
#include "engine/device/WholeFile.h"

std::string Files::LoadFromFile(const std::string& path) {
    constexpr std::string_view resources = "/Resources";
    if (path.starts_with(resources)) {
        std::string text;
        if (path.size() > resources.size() && Content::Text(path.substr(resources.size() + 1), text))
            return text;
    } else if (std::optional<std::string> text = WholeFile::Read(Content::Path("") + path)) {
        return *text;
    }
    throw std::runtime_error("There is no file \"" + path + "\"");
}
