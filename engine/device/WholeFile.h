#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

// Files that are read and written as a whole.
namespace WholeFile {

// None when there is no such file; a file that cannot be read is logged as well.
std::optional<std::string> Read(const std::string& path);

// Writes the parts one after the other and makes its folder when needed. Whatever happens meanwhile, a lost
// power supply included, the file afterwards holds either all of the old content or all of the new. A failure
// is logged, answered with false and leaves the old content, unless the folder alone couldn't be stored: then
// the new one is there, but a power cut may undo it.
bool Write(const std::string& path, std::span<const std::string_view> parts);
bool Write(const std::string& path, std::string_view content);

}  // namespace WholeFile
