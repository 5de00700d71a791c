#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Digest {

// The usual alphabet with "+" and "/", and padding.
std::string ToBase64(std::string_view bytes);
// None when the text is not Base64. Line ends and blanks are passed over, and the padding may be missing.
std::optional<std::string> FromBase64(std::string_view text);

// 32 lower-case hexadecimal digits.
std::string Md5(std::string_view bytes);

}  // namespace Digest
