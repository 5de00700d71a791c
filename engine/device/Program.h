#pragma once

#include <string>
#include <vector>

namespace Program {

// Starts another program of this system and goes on; its words reach it as they are, through no shell. False
// when there is no such program.
bool Start(std::vector<std::string> words);
bool Exists(const std::string& name);

}  // namespace Program
