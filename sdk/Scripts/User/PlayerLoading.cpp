#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/device/Links.h"
#include "engine/device/Preferences.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/ProfileSlots.h"

// How a player comes back: the load in its phases, what is done about a profile that can't be read, and
// whether a day has passed meanwhile.
namespace {

template <class T>
T ParseWhole(const std::string& text) {
    if (std::optional<T> number = ParseInteger<T>(text)) return *number;
    throw std::invalid_argument("\"" + text + "\" is no whole number that fits");
}

JsonObject ParseSection(const std::string& text) {
    if (text.empty()) return nullptr;
    JsonObject section = JsonObject::FromJson(text);
    // Taking it for missing would replace what the player owns by the defaults.
    if (!section) throw std::runtime_error("The section can't be read");
    return section;
}

// Days from the last time `hour` struck before `reference` until `now`.
float DaysSince(double reference, double now, int hour) {
    if (hour < 0 || hour > 23) throw std::out_of_range(fmt::format("{} is no hour of the day", hour));
    double boundary = std::floor(reference / 86'400) * 86'400 + hour * 3'600;
    double elapsed = now - boundary;
    if (reference < boundary) elapsed += 86'400;
    return float(elapsed / 86'400);
}

bool IsTimeReached(const char* name, double reference, int hour) {
    try {
        return DaysSince(reference, Clocks::Now(), hour) >= 1;
    } catch (const std::exception& error) {
        Log::Error(fmt::format("{} Error! {}", name, error.what()));
        return true;
    }
}

void Report(const std::string& message) {
    Log::Info(message);
    UISettingsInterface::MakeReport(message);
}

// Offers a report where something can send it.
UIDialog::Parts Tell(const std::string& text, UIDialog::Action report, UIDialog::Data answer) {
    UIDialog::Parts parts = {UIDialog::Label(text)};
    if (Links::CanOpen()) {
        parts.push_back(
            UIDialog::Button(UIDialog::Kind::ButtonBlue, Language::Get("make_report"), std::move(report)));
    }
    parts.push_back(std::move(answer));
    return parts;
}

}  // namespace

RoutineHandle Player::Load(const std::string& user, bool loadDefaultOnError) {
    return StartRoutine(this, LoadRoutine(user, loadDefaultOnError));
}

Routine Player::LoadRoutine(std::string user, bool loadDefaultOnError) {
    const bool isOwn = user.empty();
    const bool firstLoad = isOwn && !wasLoaded;
    userID = user;
    LoadingPhase = LoadPhase::NotLoaded;
    VersionLoaded = VersionCurrent();
    std::optional<ProfileDocument> profile;
    if (!isOwn) {
        if (!ServerDataTransfer::getDataFromPref(user, user)) {
            co_await ServerDataTransfer::getDataFromServer(user);
        }
        // The cache may hold another one by the next frame.
        if (const TextMap* read = ServerDataTransfer::GetCachedString(user)) profile = *read;
        if (!profile && !loadDefaultOnError) co_return;
        if (!IsCurrent()) {
            // The town is saved as it is left. What its windows still give or take belongs to it.
            GUIManager::CloseAllWindows(true);
            Current()->Save();
        }
    }

    // Whoever fails, the load goes on.
    std::string errors = Activate();
    errors += EnterPhase(LoadPhase::BeforeLoad, "OnBeforeLoaded", OnBeforeLoad, firstLoad);
    co_await NextFrame();

    int slot = -1;
    if (isOwn && HaveSaves()) {
        slot = ProfileSlots::ReadFirst();
        profile = slot >= 0 ? ServerDataTransfer::lastLoadedData : ProfileDocument();
        if (slot < 0) errors += "None of the saved profiles can be read\n";
    }
    errors += ReadProfile(std::move(profile), firstLoad);
    co_await NextFrame();

    errors += EnterPhase(LoadPhase::Load, "OnLoaded", OnLoaded, firstLoad);
    co_await NextFrame();

    errors += EnterPhase(LoadPhase::AfterLoad, "OnAfterLoaded", OnAfterLoaded, firstLoad);
    LoadingPhase = errors.empty() ? LoadPhase::Success : LoadPhase::Failed;
    // A failure must not keep the old profile from becoming a backup.
    if (IsVersionChanged()) Extensions::Tell(OnVersionChanged, this, VersionLoaded);
    if (!errors.empty()) Log::Error(errors);
    if (isOwn && !Loaded()) co_return OfferRepair(errors, slot);
    if (isOwn) {
        repairs = 0;
        wasLoaded = true;
    }
    if (slot > 0 || (firstLoad && Preferences::IsOlder(ProfileSlots::Key(0)))) ShowBackupDialog();
    co_await NextFrame();
    if (firstLoad) BackUp(slot);
}

std::string Player::Activate() {
    try {
        SetActivePlayer(this);
        return "";
    } catch (...) {
        return "OnActiveChanged: \n" + Extensions::DescribeFailure() + "\n";
    }
}

std::string Player::EnterPhase(LoadPhase phase, const char* name, const Event<Player*, bool>& event,
                               bool firstLoad) {
    LoadingPhase = phase;
    std::optional<std::string> failures = Extensions::TryExecute(event, this, firstLoad);
    return failures ? fmt::format("{}: \n{}\n", name, *failures) : "";
}

void Player::BackUp(int slot) {
    // A slot that can't be read must not push out a good backup.
    if (slot == 0) ProfileSlots::Rotate();
    std::string socialId = ServerDataTransfer::UIDatServer();
    if (!socialId.empty()) StartRoutine(this, Upload(socialId, param()));
}

std::string Player::ReadProfile(std::optional<ProfileDocument> profile, bool firstLoad) {
    IsNewProfile = !profile;
    if (!profile) profile.emplace();
    std::string errors = ReadHeader(*profile, firstLoad);
    errors += ReadParts(*profile);
    if (IsCurrent()) {
        for (const auto& [key, text] : *profile) param()[key] = text;
    }
    return errors;
}

std::string Player::ReadHeader(const ProfileDocument& document, bool firstLoad) {
    std::string errors;
    auto read = [&](const char* key, auto take) {
        auto entry = document.find(key);
        if (entry == document.end() || entry->second.empty()) return false;
        try {
            take(entry->second);
        } catch (const std::exception& error) {
            errors += fmt::format("Header value \"{}\": {}\n", key, error.what());
        }
        return true;
    };

    _level = LevelDefault;
    read("lvl", [this](const std::string& text) { _level = ParseWhole<std::int32_t>(text); });
    sessionNumber = 0;
    read("sno", [this](const std::string& text) { sessionNumber = ParseWhole<std::int32_t>(text); });
    if (firstLoad && sessionNumber < std::numeric_limits<int>::max()) ++sessionNumber;
    read("time", [this](const std::string& text) {
        auto seconds = ParseWhole<std::int64_t>(text);
        // The time that a friend has played is not the user's.
        if (IsCurrent()) Clocks::SetTotalTimeInGame(seconds);
    });
    bool hasVersion = read("ver", [this](const std::string& text) { VersionLoaded = GameVersion(text); });
    if (!hasVersion && !IsNewProfile && userID.empty()) VersionLoaded = GameVersion(1, 0);
    imei.clear();
    read("imei", [this](const std::string& text) { imei = text; });

    LastSaveUpdated = Clocks::Now();
    LastSave = LastSaveUpdated;
    bool hasDate = read("last", [this](const std::string& text) {
        if (std::optional<std::int64_t> stored = ParseInteger(text)) LastSave = BinaryDate::Decode(*stored);
    });
    float days = hasDate ? DaysSince(LastSave, LastSaveUpdated, DateChangeHour) : 0;
    IsDateChanged = !hasDate || days >= 1;
    IsDaily = hasDate && days < 2;
    if (days < 0 && userID.empty()) Log::Error("Clock is going backward. Probably a cheater.");
    return errors;
}

std::string Player::ReadParts(const ProfileDocument& document) {
    std::string errors;
    std::vector<Ref<PlayerStored>> parts = PartsInReadingOrder();
    auto tell = [&](const char* when, auto call) {
        for (const Ref<PlayerStored>& part : parts) {
            if (!part) continue;
            std::string name = part->GetNameFull();
            try {
                call(*part);
            } catch (...) {
                errors +=
                    fmt::format("{} error for component {}: {}\n", when, name, Extensions::DescribeFailure());
            }
        }
    };
    LoadingPhase = LoadPhase::BeforeDeserialize;
    tell("BeforeDeserialization", [](PlayerStored& part) { part.BeforeDeserialize(); });
    LoadingPhase = LoadPhase::Deserialize;
    tell("Deserialization", [&](PlayerStored& part) {
        auto text = document.find(part.GetNameShort());
        part.Deserialize(text == document.end() ? JsonObject(nullptr) : ParseSection(text->second));
    });
    return errors;
}

bool Player::HaveSaves() {
    return ProfileSlots::HaveSaves();
}

// ---- Repair ----

void Player::OfferRepair(const std::string& errors, int slot) {
    isLastResort = slot < 0 || repairs >= SavesCount - 1;
    // The greeting of a new player would keep the question away.
    Tutorials::BreakOff();
    ShowReportDialog(errors, true);
}

void Player::ShowReportDialog(const std::string& message, bool useBackup) {
    GUIManager::CallInQueue([message, useBackup] {
        // The player may have repaired the town in another dialog.
        if (!Current() || Current()->Loaded()) return;
        bool isLastResort = Current()->isLastResort;
        // What is played now can't be saved, so the question returns until it is answered.
        auto askAgain = [message, useBackup] { ShowReportDialog(message, useBackup); };
        auto report = [message, askAgain] {
            Report(message);
            askAgain();
        };
        UIDialog::Show(Language::Get("Error"),
                       Tell(Language::Get(isLastResort ? "LoadErrorLast" : "LoadError"), report,
                            UIDialog::ButtonDefault(Language::Get(isLastResort ? "begin_anew" : "fix"),
                                                    [useBackup] { TryFix(useBackup); })),
                       askAgain);
    });
}

void Player::ShowBackupDialog() const {
    std::string age = Clocks::SecToTime(float(std::max(LastSaveUpdated - LastSave, 0.0)));
    UIDialog::ShowQueued(Language::Get("Error"),
                         Tell(
                             Language::Get("BackupLoaded", {age}), [] { Report("A backup was loaded"); },
                             UIDialog::ButtonConfirm({})));
}

void Player::TryFix(bool useBackup) {
    Ref<Player> player = Current();
    if (std::exchange(player->isLastResort, false)) {
        ProfileSlots::BeginAnew();
        player->repairs = 0;
    } else {
        if (useBackup) ProfileSlots::UseBackup();
        ++player->repairs;
    }
    player->Load({}, false);
}

// ---- Has a day passed? ----

bool Player::IsTimeReachedNow(int hour) const {
    return IsTimeReached("IsTimeReachedNow", LastSaveUpdated, hour);
}

bool Player::IsTimeReachedOffline(int hour) const {
    return IsTimeReached("IsTimeReachedOffline", LastSave, hour);
}
