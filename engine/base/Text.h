#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8. Nothing here depends on the machine's language.
namespace Text {

// Broken input becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);
void AppendUtf8(std::string& text, char32_t character);
// The character that starts at `position`, which moves behind it.
char32_t NextCharacter(std::string_view text, std::size_t& position);

// One character becomes one character, so "ß" stays. Latin, Greek and Cyrillic letters have a case here.
char32_t Lower(char32_t character);
char32_t Upper(char32_t character);
std::string Lower(std::string_view text);
std::string Upper(std::string_view text);
// Only the first character changes.
std::string Capitalise(std::string_view text);

// Empty parts are kept; an empty text is one empty part.
std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(std::span<const std::string> parts, std::string_view separator);
// Without the blanks, tabs and line ends around it.
std::string Trim(std::string_view text);
// The same as a part of the given text, without a copy.
std::string_view Trimmed(std::string_view text);
// Every occurrence, from the start; an empty `from` changes nothing.
std::string Replace(std::string_view text, std::string_view from, std::string_view to);

// Fills the placeholders "{0}", "{1}" … The highest goes first, so a value may itself hold a lower one.
// A placeholder without a value stays.
std::string Format(std::string_view text, std::span<const std::string> values);
std::string Format(std::string_view text, std::initializer_list<std::string> values);

// The same on every machine and in every version, so it may be stored (FNV-1a).
constexpr std::uint32_t Hash(std::string_view text) {
    std::uint32_t hash = 2166136261u;
    for (char byte : text) hash = (hash ^ std::uint8_t(byte)) * 16777619u;
    return hash;
}

}  // namespace Text
