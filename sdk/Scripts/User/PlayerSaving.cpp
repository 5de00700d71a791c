#include "engine/base/Log.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/ProfileSlots.h"

namespace {

// A section of fewer characters holds nothing, and a town without it would be lost.
bool IsEmpty(const std::string& section) {
    auto found = Player::param().find(section);
    return found == Player::param().end() || found->second.size() <= 1;
}

}  // namespace

// Everything is written in memory first; then one step replaces what is stored, or nothing does.
void Player::Save(bool forced) {
    if (!IsCurrent()) return;
    if (!Loaded()) {
        Log::Error("Can't save - not loaded yet.");
        return;
    }
    if (!forced) {
        bool canSave = true;
        CanSave(canSave);
        if (!canSave) {
            Log::Warning("Saving was blocked. Not really an error.");
            return;
        }
    }
    WriteParts();
    if (IsEmpty("en")) return Log::Error("Warning! Empty Entities!");
    if (IsEmpty("it")) return Log::Error("Warning! Empty Items!");

    ProfileDocument& document = param();
    document["lvl"] = std::to_string(level());
    document["time"] = std::to_string(Clocks::totalTimeInGame());
    document["last"] = std::to_string(BinaryDate::Encode(Clocks::Now()));
    document["imei"] = IMEI();
    document["sno"] = std::to_string(sessionNumber);
    document["ver"] = ApplicationInfo::Get().version;
    document["zip"] = "fix";
    try {
        ServerDataTransfer::SaveDataOnPref(ProfileSlots::Sole(), document, ProfileSlots::Key(0));
    } catch (const std::exception& error) {
        Log::Error(std::string("The profile can't be packed: ") + error.what());
        return;
    }
    if (!Preferences::Flush()) {
        Log::Error("The profile can't be stored; the last one stays");
        return;
    }
    LastSaveUpdated = Clocks::Now();
    OnSaved(this);
}

// A part that fails keeps its previous section.
void Player::WriteParts() {
    for (const Ref<PlayerStored>& part : Components) {
        if (!part->CanSave()) continue;
        try {
            JsonObject section = part->Serialize();
            param()[part->GetNameShort()] = section ? section.ToJson() : "";
        } catch (...) {
            Log::Error("Attention! Serialization error in " + part->GetNameFull() + " " + Extensions::DescribeFailure());
        }
    }
}

// ---- When it is saved ----

void Player::AutosaveBegin() {
    if (!IsCurrent()) return;
    AutosaveStop();
    StartRoutine(this, AutosaveRoutine(), "Autosave");
}

void Player::AutosaveStop() {
    if (IsCurrent()) StopRoutines(this, "Autosave");
}

Routine Player::AutosaveRoutine() {
    while (true) {
        co_await Seconds(AutosaveInterval);
        Save();
    }
}

void Player::OnPause(bool paused) {
    Save();
    if (!IsCurrent()) return;
    if (paused) {
        pauseTime = Clocks::UnixTime();
        AutosaveStop();
        return;
    }
    AutosaveBegin();
    if (pauseTime > 0 && Loaded() && Clocks::UnixTime() - pauseTime > 180) {
        pauseTime = Clocks::UnixTime();
        ++sessionNumber;
    }
}

void Player::OnQuit() { Save(); }
