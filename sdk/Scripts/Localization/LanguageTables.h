#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "sdk/Scripts/Localization/LanguageCode.h"

// The texts of all languages, read from content at once when the first is asked for. What is wrong with them
// is logged then, and not only to those who play in that language.
namespace LanguageTables {

// Texts by their keys.
using Sheet = std::unordered_map<std::string, std::string>;

inline constexpr std::string_view mainSheet = "Google Sheets";

// The path of a sheet's texts in the content folder, without its ending.
std::string Resource(std::string_view language, std::string_view title);
// Names of the languages that have texts.
const std::vector<std::string>& Languages();
// None when there is none of this title in the language.
const Sheet* Find(LanguageCode language, std::string_view title);
// Whether a language has this text. Without any texts there is nothing to miss.
bool Knows(std::string_view key);
// For what players read of by its name and in a sentence: which of the two texts are lacking; empty for none.
std::string FindFault(const std::string& name);

}  // namespace LanguageTables
