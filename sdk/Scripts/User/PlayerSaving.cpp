#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "sdk/Scripts/User/zipLoader.h"

// How a player is stored, and deleted.

void Player::Save(bool forced) {
    if (!IsCurrent()) return;
    if (!Loaded()) return Log::Error("Can't save - not loaded yet.");
    // During a visit the items are saved without the town, which must have been saved as it was left.
    const bool isShown = Active() == this;
    bool isAllowed = isShown || isTownSaved;
    if (isShown) isTownSaved = false;
    // A copy from the server that is only being looked at must never replace the own town.
    if (isAllowed && (!forced || !IsOwnProfile())) CanSave(isAllowed);
    if (!isAllowed) return Log::Warning("Saving was blocked. Not really an error.");
    const bool isWhole = WriteParts();
    // They have begun a new day if there is one, and mustn't begin it again when this save fails.
    LastSaveUpdated = Clocks::Now();
    if (!isWhole) return;
    WriteHeader();
    std::string before = Preferences::GetText(ProfileSlots::Key(0));
    try {
        ServerDataTransfer::SaveDataOnPref(ProfileSlots::Sole(), param(), ProfileSlots::Key(0));
    } catch (const std::exception& error) {
        return Log::Error(std::string("The profile can't be packed: ") + error.what());
    }
    bool isStored = Preferences::Flush();
    // A reload must find what the disk holds, or purchases that wait for their save are credited twice.
    if (!isStored) Preferences::SetText(ProfileSlots::Key(0), before);
    // Once, until there is room again.
    if (!isStored && !isLossTold) {
        UIDialog::ShowQueued(Language::Get("Error"), Language::Get("SaveError"),
                             {UIDialog::ButtonConfirm({})});
    }
    isLossTold = !isStored;
    if (!isStored) return Log::Error("The profile was not stored.");
    if (isShown) isTownSaved = true;
    OnSaved(this);
}

// False when the town or the items are missing, which must never replace a good profile.
bool Player::WriteParts() {
    std::vector<Ref<PlayerStored>> parts = Components;
    for (const Ref<PlayerStored>& part : parts) {
        if (!part || !part->CanSave()) continue;
        try {
            JsonObject section = part->Serialize();
            param()[part->GetNameShort()] = section ? section.ToJson() : "";
        } catch (...) {
            Log::Error("Attention! Serialization error in " + part->GetNameFull() + " " +
                       Extensions::DescribeFailure());
        }
    }
    auto isWritten = [](const char* key, const std::string& name) {
        auto text = param().find(key);
        if (text != param().end() && text->second.size() > 1) return true;
        Log::Error("Warning! Empty " + name + "!");
        return false;
    };
    return isWritten("en", "Entities") && isWritten("it", "Items");
}

void Player::WriteHeader() {
    ProfileDocument& document = param();
    document["lvl"] = std::to_string(_level);
    document["time"] = std::to_string(Clocks::totalTimeInGame());
    // A visit is time away from the town.
    if (Active() == this) document["last"] = std::to_string(BinaryDate::Encode(Time::UnixExact()));
    document["imei"] = IMEI();
    document["sno"] = std::to_string(sessionNumber);
    document["ver"] = ApplicationInfo::Get().version;
    document["zip"] = "fix";
}

std::string Player::ToByte(const std::string& user) const {
    return zipLoader().getZip(user, param());
}

void Player::Delete() {
    ProfileSlots::Clear();
}

void Player::DeleteFull() {
    Preferences::DeleteAll();
    Preferences::Flush();
}
