#pragma once

#include <string>
#include <string_view>

// What belongs to this build of the game rather than to its code: names, addresses, keys. One text file with
// lines "name = value"; a line that begins with "#" is a remark.
namespace BuildSettings {

// Replaces what was read before. False when there is no such file.
bool Open(const std::string& path);
// A missing setting is an error, logged once, and reads as an empty text.
const std::string& Get(std::string_view name);

}  // namespace BuildSettings
