#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The values that the game keeps on this device, the player's town among them. Changes are made in memory and
// reach the disk all together with the next flush, or not at all.
namespace Preferences {

// Reads the store of a profile folder, which is made when missing; an empty name means the user's own folder.
// Changes not flushed before are gone. False when the folder can't be used, as when another running game
// holds it or its files can't be read: then nothing can be flushed.
bool Open(const std::string& profileFolder);
// Where everything of this profile lies; empty before the first successful Open.
const std::string& Folder();

// Files are there, but all are so damaged that no value can be found. They are left alone, and nothing is
// flushed, until BeginAnew puts them aside.
bool IsLost();
void BeginAnew();

// A value of another kind counts as missing here.
std::string GetText(std::string_view key, std::string_view missing = {});
std::int32_t GetInteger(std::string_view key, std::int32_t missing = 0);
float GetFloat(std::string_view key, float missing = 0);

void SetText(std::string_view key, std::string_view value);
void SetInteger(std::string_view key, std::int32_t value);
void SetFloat(std::string_view key, float value);

// A key that holds an empty text exists.
bool Has(std::string_view key);
// The newest value was damaged, and this is the one before. True until it changes.
bool IsOlder(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();
// Nothing is stored any more after this, whatever is set and flushed in the rest of the run.
void DeleteForGood();

// False when the values could not be stored: the last flushed state then stays on the disk, the changes in
// memory.
bool Flush();

}  // namespace Preferences
