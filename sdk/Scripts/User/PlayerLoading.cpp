#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/device/WebRequest.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Networking/MessageArgs.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/ProfileSlots.h"
#include "sdk/Scripts/User/zipLoader.h"

namespace {

// The player asked for a repair; what still can't be read then is put aside.
bool isRepairing = false;

// The own profile's last load failed on damage that a save would make worse.
std::string FailureOf(const PlayerStored& part, const std::string& stage) {
    return stage + " error for component " + part.GetNameFull() + ": " + Extensions::DescribeFailure() + "\n";
}

}  // namespace

RoutineHandle Player::Load(const std::string& user, bool loadDefaultOnError) {
    return StartRoutine(this, LoadRoutine(user, loadDefaultOnError), "Load");
}

Routine Player::LoadRoutine(std::string user, bool loadDefaultOnError) {
    userID = user;
    const std::string saveKey = user.empty() ? ProfileSlots::Sole() : user;
    const bool firstLoad = !Loaded() && user.empty();
    LoadingPhase = LoadPhase::NotLoaded;
    VersionLoaded = VersionCurrent();
    std::string errors;
    bool gotProfile = false;
    int slot = -1;

    if (!user.empty()) {
        bool isCached = false;
        try {
            isCached = ServerDataTransfer::getDataFromPref(user, user);
        } catch (const std::exception& error) {
            Log::Error(std::string("Err ") + error.what());
        }
        if (!isCached) co_await ServerDataTransfer::getDataFromServer(user);
        gotProfile = ServerDataTransfer::GetCachedString(user) != nullptr;
        if (!gotProfile && !loadDefaultOnError) co_return;
    }

    SetActive(this);
    LoadingPhase = LoadPhase::BeforeLoad;
    if (auto report = Extensions::TryExecute(OnBeforeLoad, this, firstLoad)) errors += "OnBeforeLoaded: \n" + *report + "\n";
    co_await NextFrame();

    if (user.empty()) {
        ProfileSlots::Found found = ProfileSlots::ReadFirst(slot);
        if (found == ProfileSlots::Found::Unreadable && isRepairing) {
            ProfileSlots::PutAside();
            found = ProfileSlots::Found::Nothing;
        }
        if (found == ProfileSlots::Found::Unreadable) errors += "No stored profile can be read\n";
        gotProfile = found != ProfileSlots::Found::Nothing;
        if (found != ProfileSlots::Found::Profile) ServerDataTransfer::lastUID.clear();
        isRepairing = false;
    }
    IsNewProfile = !gotProfile;
    ReadHeader(saveKey, firstLoad, errors);
    ReadParts(saveKey, errors);
    const TextMap* data = ServerDataTransfer::GetCachedString(saveKey);
    if (IsCurrent() && data) {
        for (const auto& [key, text] : *data) param()[key] = text;
    }
    co_await NextFrame();

    LoadingPhase = LoadPhase::Load;
    if (auto report = Extensions::TryExecute(OnLoaded, this, firstLoad)) errors += "OnLoaded: \n" + *report + "\n";
    co_await NextFrame();

    LoadingPhase = LoadPhase::AfterLoad;
    if (auto report = Extensions::TryExecute(OnAfterLoaded, this, firstLoad)) errors += "OnAfterLoaded: \n" + *report + "\n";
    LoadingPhase = errors.empty() ? LoadPhase::Success : LoadPhase::Failed;
    if (IsVersionChanged()) OnVersionChanged(this, VersionLoaded);
    if (!errors.empty()) Log::Error(errors);
    if (!Loaded() && user.empty()) {
        ShowReportDialog(errors, true);
        co_return;
    }
    co_await NextFrame();

    if (!firstLoad) co_return;
    if (slot == 0) ProfileSlots::Rotate();
    std::string account = ServerDataTransfer::UIDatServer();
    if (!account.empty()) {
        MessageArgs parameters;
        parameters[StoreParamName::userID] = account;
        StartRoutine(this, ServerDataTransfer::SaveDataOnServer(account, param(), parameters));
    }
}

// A value that doesn't parse gives its default and spoils the load, so that nothing is saved over the original.
void Player::ReadHeader(const std::string& saveKey, bool firstLoad, std::string& errors) {
    auto text = [&](const char* key) { return ServerDataTransfer::getCachedString(saveKey, key); };
    auto number = [&](const char* key, std::int64_t missing) {
        std::string value = text(key);
        if (value.empty()) return missing;
        if (auto parsed = ParseInteger(value)) return *parsed;
        errors += "The profile's \"" + std::string(key) + "\" is damaged: " + value + "\n";
        return missing;
    };
    _level = int(number("lvl", LevelDefault));
    sessionNumber = int(number("sno", 0)) + (firstLoad ? 1 : 0);
    if (std::int64_t total = number("time", 0)) Clocks::SetTotalTimeInGame(total);

    std::string version = text("ver");
    try {
        if (!version.empty()) {
            VersionLoaded = GameVersion(version);
        } else if (!IsNewProfile && userID.empty()) {
            VersionLoaded = GameVersion(1, 0);
        }
    } catch (const std::exception&) {
        errors += "The profile's \"ver\" is damaged: " + version + "\n";
    }
    imei = text("imei");

    LastSaveUpdated = Clocks::Now();
    LastSave = LastSaveUpdated;
    IsDateChanged = true;
    IsDaily = false;
    std::string last = text("last");
    if (last.empty()) return;
    float days = 0;
    if (auto binary = ParseInteger(last)) {
        if (auto date = BinaryDate::Decode(*binary)) {
            LastSave = *date;
            days = DaysSince(LastSave, LastSaveUpdated, DateChangeHour);
        } else {
            Log::Error("Date Parse Error! " + last);
            days = 1.1f;
        }
    } else {
        days = DaysSince(LastSave, LastSaveUpdated, DateChangeHour);
    }
    IsDateChanged = days >= 1;
    IsDaily = days < 2;
    if (days < 0 && userID.empty()) Log::Error("Clock is going backward. Probably a cheater.");
}

void Player::ReadParts(const std::string& saveKey, std::string& errors) {
    LoadingPhase = LoadPhase::BeforeDeserialize;
    std::vector<Ref<PlayerStored>> parts = Components;
    for (const Ref<PlayerStored>& part : parts) {
        try {
            part->BeforeDeserialize();
        } catch (...) {
            errors += FailureOf(*part, "BeforeDeserialization");
        }
    }
    LoadingPhase = LoadPhase::Deserialize;
    for (const Ref<PlayerStored>& part : parts) {
        try {
            std::string text = ServerDataTransfer::getCachedString(saveKey, part->GetNameShort());
            JsonObject section = text.empty() ? JsonObject(nullptr) : JsonObject::FromJson(text);
            if (!text.empty() && !section) throw std::runtime_error("The section is damaged");
            part->Deserialize(section);
        } catch (...) {
            errors += FailureOf(*part, "Deserialization");
        }
    }
}

// ---- Repair ----

void Player::ShowReportDialog(const std::string& message, bool) { Pending("UIDialog::Show LoadError"); (void)message; }

void Player::TryFix(bool useBackup) {
    if (useBackup) ProfileSlots::UseBackup();
    isRepairing = true;
    Current()->Load({}, false);
}

// ---- The copy on the server ----

RoutineHandle Player::CheckUploadedProfile(std::function<void(const CloudInfo*)> onComplete) {
    return StartRoutine(this, AskCloud(std::move(onComplete)));
}

std::string Player::ToByte(const std::string& user) const { return zipLoader().getZip(user, param()); }

Routine Player::AskCloud(std::function<void(const CloudInfo*)> onComplete) {
    MessageArgs parameters{{StoreParamName::userID, UserId()}};
    auto request =
        WebRequest::Post(ServerConfig::profileURL(), ServerDataTransfer::makeRequest(ServerModeName::CLOUD, parameters));
    while (!request->IsDone()) co_await NextFrame();
    // The server's clock, the time of the copy's save on that clock, and the copy's level.
    std::vector<std::string> words = Text::Split(request->Reply(), ':');
    std::optional<std::int64_t> numbers[3];
    for (std::size_t i = 0; i < 3 && i < words.size(); ++i) numbers[i] = ParseInteger(words[i]);
    if (!onComplete) co_return;
    if (!numbers[0] || !numbers[1] || !numbers[2]) {
        onComplete(nullptr);
        co_return;
    }
    CloudInfo info{int(*numbers[2]), std::int64_t(Clocks::Now()) + *numbers[1] - *numbers[0]};
    onComplete(&info);
}
