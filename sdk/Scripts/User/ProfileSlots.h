#pragma once

#include <string>

// The three places where the own profile lies on this device: slot 0 is the live one, 1 and 2 are its backups.
namespace ProfileSlots {

constexpr int count = 3;

// What a search of the slots found.
enum class Found {
    // No slot holds anything.
    Nothing,
    Profile,
    // Something is there, but none of it can be read.
    Unreadable
};

std::string Key(int slot);
// The word that locks the own archives in place of a user's id.
std::string Sole();
// A slot with an empty text counts as absent.
bool HaveSaves();
// Reads the first slot that opens into the profile cache; each one that doesn't is logged. `slot` is its number.
Found ReadFirst(int& slot);
// Slot 1 moves to slot 2 and slot 0 to slot 1. Only for a slot 0 that was read, or good backups would be lost.
void Rotate();
// Slot 0 receives the first backup and becomes the last one itself.
void UseBackup();
// Copies what can't be read to where nothing overwrites it, and empties the slots.
void PutAside();
void Clear();

}  // namespace ProfileSlots
