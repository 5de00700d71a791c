#include "sdk/Scripts/User/ProfileSlots.h"

#include "engine/base/Log.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/Player.h"

namespace {

std::string Read(int slot) {
    return Preferences::GetText(ProfileSlots::Key(slot));
}

void Copy(int from, int to) {
    std::string text = Read(from);
    if (!text.empty()) Preferences::SetText(ProfileSlots::Key(to), text);
}

}  // namespace

std::string ProfileSlots::Key(int slot) {
    return "data_" + std::to_string(slot);
}

const std::string& ProfileSlots::Sole() {
    return BuildSettings::Get("archive.keyWord");
}

bool ProfileSlots::HaveSaves() {
    return Preferences::IsLost() || !Read(0).empty() || !Read(1).empty() || !Read(2).empty();
}

int ProfileSlots::ReadFirst() {
    for (int slot = 0; slot < Player::SavesCount; ++slot) {
        if (ServerDataTransfer::getDataFromPref(Sole(), Key(slot))) {
            for (int damaged = 0; damaged < slot; ++damaged) Keep(damaged);
            if (slot > 0) Preferences::Flush();
            return slot;
        }
        Log::Error("Failed to load Profile #" + std::to_string(slot));
    }
    return -1;
}

void ProfileSlots::Rotate() {
    Copy(1, 2);
    Copy(0, 1);
    Preferences::Flush();
}

void ProfileSlots::UseBackup() {
    // The next rotation drops the last backup.
    Keep(0);
    std::string live = Read(0);
    Copy(1, 0);
    Copy(2, 1);
    Preferences::SetText(Key(2), live);
    Preferences::Flush();
}

void ProfileSlots::Keep(int slot) {
    std::string text = Read(slot);
    if (text.empty()) return;
    for (int place = 0;; ++place) {
        std::string key = "lost_" + std::to_string(place);
        if (!Preferences::Has(key)) return Preferences::SetText(key, text);
        if (Preferences::GetText(key) == text) return;
    }
}

void ProfileSlots::BeginAnew() {
    Preferences::BeginAnew();
    for (int slot = 0; slot < Player::SavesCount; ++slot) Keep(slot);
    Clear();
}

void ProfileSlots::Clear() {
    for (int slot = Player::SavesCount - 1; slot >= 0; --slot) Preferences::SetText(Key(slot), "");
    Preferences::Flush();
}
