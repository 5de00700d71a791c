#pragma once

#include <functional>
#include <string>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

// The one log of the program. Lines are plain English; what a player must see is shown in a window instead.
namespace Log {

void Info(std::string_view line);
void Warning(std::string_view line);
void Error(std::string_view line);
// For those who don't see the log; empty when all went well.
std::string LastError();

using Listener = std::function<void(LogLevel, std::string_view)>;

// Every line also goes to the listener, or only to it when `silent`: tests read the log this way. An empty
// one stops it.
void Listen(Listener listener, bool silent = false);

}  // namespace Log
