#pragma once

#include <optional>
#include <string>
#include <string_view>

// Lays a compact JSON text out for logs; the result is never read back.
namespace JsonFormatter {

// None for a text whose brackets don't match.
std::optional<std::string> prettyPrint(std::string_view text);

}  // namespace JsonFormatter
