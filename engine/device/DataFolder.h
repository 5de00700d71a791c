#pragma once

#include <optional>
#include <string>
#include <string_view>

// Files that the game keeps with the profile: downloaded pictures and texts, photos. Names are relative to
// the folder, or full ones that begin with its path; one that leads out of it is an error and touches
// nothing.
namespace DataFolder {

// Without a separator at its end.
std::string Path();

bool Has(const std::string& name);
// None when there is no such file.
std::optional<std::string> Read(const std::string& name);
// The whole file in one step; makes the folders on its way.
bool Write(const std::string& name, std::string_view content);
bool Remove(const std::string& name);

}  // namespace DataFolder
