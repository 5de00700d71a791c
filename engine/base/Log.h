#pragma once

#include <string>
#include <string_view>

// The one log of the program. Lines are plain English; what a player must see is shown in a window instead.
namespace Log {

void Info(std::string_view line);
void Warning(std::string_view line);
void Error(std::string_view line);
// For those who don't see the log; empty when all went well.
std::string LastError();

}  // namespace Log
