#pragma once

#include <functional>
#include <string_view>

#include "engine/base/Enumeration.h"

// For who reports what goes wrong: the kinds of lines in the log, the gravest first.
enum class LogType { Exception, Error, Assert, Warning, Log };
template <>
inline constexpr auto enumMembers<LogType> =
    Members<LogType>({{"Exception", 0}, {"Error", 1}, {"Assert", 2}, {"Warning", 3}, {"Log", 4}});

namespace Log {

// A failure that was caught; an error for everybody but the watcher.
void Exception(std::string_view line);

// Hears every line beside the listener, on the thread that wrote it. An empty one ends it.
void Watch(std::function<void(LogType, std::string_view)> watcher);
// Only lines of this kind and graver ones are written from now on.
void SetFilter(LogType least);

}  // namespace Log
