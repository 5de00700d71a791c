#pragma once

#include <string>
#include <string_view>

namespace StringUtils {

// "1 002 045".
std::string formatPrice(int amount);
// Of the text with the salt behind it, as 32 lower-case hexadecimal digits.
std::string Md5Sum(std::string_view text, std::string_view salt);
// Now, in whole local seconds since year 1.
std::string time();
// For use inside a link.
std::string EscapeURL(std::string_view text);

}  // namespace StringUtils
