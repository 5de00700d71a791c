#pragma once

#include <string>

// The places where the own profile lies on this device: slot 0 is the live one, the others are its backups.
// A slot with an empty text counts as absent.
namespace ProfileSlots {

std::string Key(int slot);
// What locks the own archives in place of a user's id.
const std::string& Sole();

bool HaveSaves();
// Reads the first slot that opens into the transfer's cache and answers its number, or -1. Those before it
// are kept aside before the next save replaces slot 0.
int ReadFirst();
// Slot 1 is copied to slot 2 and slot 0 to slot 1. Only for a slot 0 that was read, or the good backups would
// be lost.
void Rotate();
// The first backup becomes the live profile, which becomes the last backup.
void UseBackup();
// Copies what the slot holds to a key that nothing replaces, for whoever can still read it.
void Keep(int slot);
// Keeps what all slots hold, and empties them.
void BeginAnew();
void Clear();

}  // namespace ProfileSlots
