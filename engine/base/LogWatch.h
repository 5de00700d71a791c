#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/base/Enumeration.h"

// For who reports what goes wrong: the kinds of lines in the log, the gravest first.
enum class LogType { Exception, Error, Assert, Warning, Log };
template <>
inline constexpr auto enumMembers<LogType> =
    Members<LogType>({{"Exception", 0}, {"Error", 1}, {"Assert", 2}, {"Warning", 3}, {"Log", 4}});

namespace Log {

using Watcher = std::function<void(LogType, std::string_view)>;

// A failure that was caught.
void Exception(std::string_view line);

// Hears every line, on the thread that wrote it, for as long as the answer is kept. While a silent one does,
// the lines aren't printed.
[[nodiscard]] std::shared_ptr<void> Watch(Watcher watcher, bool silent = false);
// Only lines of this kind and graver ones are written from now on.
void SetFilter(LogType least);

}  // namespace Log
