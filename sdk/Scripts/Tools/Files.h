#pragma once

#include <string>

namespace Files {

// A whole text file of the game's content. "/Resources/Name" is the text resource of that name. Throws when
// there is none.
std::string LoadFromFile(const std::string& path);

}  // namespace Files
