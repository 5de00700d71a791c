#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "sdk/Scripts/Localization/LanguageCode.h"

class DataAsset;
class LocalizationSettings;
struct CallArgument;

// Every text that the player reads, by its key, in the chosen language. The service starts itself on first
// use.
namespace Language {

LocalizationSettings& settings();
// Names of the languages that have texts.
const std::vector<std::string>& availableLanguages();
LanguageCode CurrentLanguage();

// False when there are no texts in that language; the current one then stays.
bool SwitchLanguage(LanguageCode code);
bool SwitchLanguage(const std::string& name);

// Fills the placeholders "{0}", "{1}" with the values. A missing key shows as "#!#key#!#".
std::string Get(std::string_view key, const std::vector<std::string>& values = {});
std::string GetFrom(std::string_view key, std::string_view sheetTitle,
                    const std::vector<std::string>& values = {});
bool Has(std::string_view key);
bool Has(std::string_view key, std::string_view sheetTitle);

bool HasLanguageFile(const std::string& language, const std::string& sheetTitle);
std::string GetLanguageFileContents(const std::string& sheetTitle);
// N for a language the game doesn't know by its English name.
LanguageCode LanguageNameToCode(std::string_view systemLanguage);

// An asset that differs between languages; none when the current one has none of this name.
DataAsset* GetAsset(const std::string& name);
// Calls the method on all active objects that have it, with one argument or none.
void SendMonoMessage(std::string_view method, const std::vector<CallArgument>& arguments);

}  // namespace Language
