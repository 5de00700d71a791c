#include "sdk/Scripts/User/ProfileSlots.h"

#include <exception>

#include "engine/base/Log.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"

namespace {

bool IsFilled(int slot) { return !Preferences::GetText(ProfileSlots::Key(slot)).empty(); }

void Copy(int from, const std::string& to) { Preferences::SetText(to, Preferences::GetText(ProfileSlots::Key(from))); }

}  // namespace

std::string ProfileSlots::Key(int slot) { return "data_" + std::to_string(slot); }
std::string ProfileSlots::Sole() { return BuildSettings::Get("archive.keyWord"); }

bool ProfileSlots::HaveSaves() {
    for (int slot = 0; slot < count; ++slot) {
        if (IsFilled(slot)) return true;
    }
    return false;
}

ProfileSlots::Found ProfileSlots::ReadFirst(int& slot) {
    if (!HaveSaves()) return Found::Nothing;
    for (slot = 0; slot < count; ++slot) {
        if (!IsFilled(slot)) continue;
        try {
            if (ServerDataTransfer::getDataFromPref(Sole(), Key(slot))) return Found::Profile;
        } catch (const std::exception& error) {
            Log::Error(std::string("Err ") + error.what());
        }
        Log::Error("Failed to load Profile #" + std::to_string(slot));
    }
    return Found::Unreadable;
}

void ProfileSlots::Rotate() {
    for (int slot = count - 2; slot >= 0; --slot) {
        if (IsFilled(slot)) Copy(slot, Key(slot + 1));
    }
    Preferences::Flush();
}

void ProfileSlots::UseBackup() {
    std::string live = Preferences::GetText(Key(0));
    for (int slot = 1; slot < count; ++slot) {
        if (IsFilled(slot)) Copy(slot, Key(slot - 1));
    }
    Preferences::SetText(Key(count - 1), live);
    Preferences::Flush();
}

void ProfileSlots::PutAside() {
    for (int slot = 0; slot < count; ++slot) {
        if (!IsFilled(slot)) continue;
        int number = 0;
        while (Preferences::Has("damaged_" + std::to_string(number))) ++number;
        Copy(slot, "damaged_" + std::to_string(number));
        Preferences::SetText(Key(slot), "");
    }
    Preferences::Flush();
}

void ProfileSlots::Clear() {
    for (int slot = count - 1; slot >= 0; --slot) Preferences::SetText(Key(slot), "");
    Preferences::Flush();
}
