#include "engine/device/DataFolder.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Preferences.h"
#include "engine/device/WholeFile.h"

namespace {

// Empty when the name leads out of the folder.
std::string Resolve(const std::string& name) {
    std::string folder = DataFolder::Path();
    std::string inside = name.starts_with(folder + "/") ? name.substr(folder.size() + 1) : name;
    std::vector<std::string> parts = Text::Split(inside, '/');
    bool leaves = Preferences::Folder().empty() || inside.starts_with('/') ||
                  inside.find('\0') != std::string::npos ||
                  std::find(parts.begin(), parts.end(), "..") != parts.end();
    if (leaves) {
        Log::Error("Not a file of the data folder: " + name);
        return {};
    }
    return folder + "/" + inside;
}

}  // namespace

std::string DataFolder::Path() {
    return Preferences::Folder() + "/files";
}

bool DataFolder::Has(const std::string& name) {
    std::string path = Resolve(name);
    std::error_code ignored;
    return !path.empty() && std::filesystem::is_regular_file(path, ignored);
}

std::optional<std::string> DataFolder::Read(const std::string& name) {
    std::string path = Resolve(name);
    return path.empty() ? std::nullopt : WholeFile::Read(path);
}

bool DataFolder::Write(const std::string& name, std::string_view content) {
    std::string path = Resolve(name);
    return !path.empty() && WholeFile::Write(path, content);
}

bool DataFolder::Remove(const std::string& name) {
    std::string path = Resolve(name);
    std::error_code ignored;
    return !path.empty() && std::filesystem::remove(path, ignored);
}
