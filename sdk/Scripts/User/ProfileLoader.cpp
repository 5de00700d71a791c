#include "sdk/Scripts/User/ProfileLoader.h"

#include <fmt/format.h>

#include <chrono>

#include "engine/base/Fields.h"
#include "engine/device/Preferences.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Players.h"

namespace {

constexpr float firstQuestionAfter = 5, nextQuestionAfter = 15, failureAfter = 3;

// From local seconds since year 1.
std::string DateAndTime(std::int64_t time) {
    using namespace std::chrono;
    auto day = sys_days(year(1) / 1 / 1) + days(time / 86'400);
    year_month_day date(day);
    auto twoDigits = [](auto number) { return fmt::format("{:02}", number); };
    return Language::Get("date_and_time", {twoDigits(unsigned(date.day())), twoDigits(unsigned(date.month())),
                                           std::to_string(int(date.year())), twoDigits(time / 3600 % 24),
                                           twoDigits(time / 60 % 60)});
}

bool SaveNow() {
    bool isSaved = false;
    Subscription witness = Player::OnSaved.Subscribe([&isSaved](Player*) { isSaved = true; });
    Player::Current()->Save();
    return isSaved;
}

// Nobody visits a friend, or is on the way.
bool IsAtHome() {
    return Players::ActiveOrLoading() == Player::Current();
}

}  // namespace

void ProfileLoader::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("DialogTitle", DialogTitle)("LoadMessage", LoadMessage)("LoadConfirm", LoadConfirm);
    fields("LoadRefuse", LoadRefuse)("LoadFailedMessage", LoadFailedMessage)("LoadFailedOK", LoadFailedOK);
    fields("PreviewModeMessage", PreviewModeMessage)("PreviewModeReplace", PreviewModeReplace);
    fields("PreviewModeAskLater", PreviewModeAskLater)("PreviewModeCancel", PreviewModeCancel);
}

void ProfileLoader::OnWake() {
    SocialManager::OnLogin.Add(this, &ProfileLoader::ReturnProfileInfo);
}

// ---- The offer ----

void ProfileLoader::ReturnProfileInfo(bool loggedIn) {
    if (!loggedIn) return;
    Player::Current()->CheckUploadedProfile([self = Ref(this)](const Player::CloudInfo* info) {
        if (self) self->CheckProfileTime(info);
    });
}

void ProfileLoader::CheckProfileTime(const Player::CloudInfo* info) {
    const Player& player = *Player::Current();
    const bool isPreviewing = !player.IsOwnProfile();
    if (!info || isPreviewing || ServerDataTransfer::IsOwnUpload(player.UserId(), info->SaveTime)) return;
    bool isNewer = double(info->SaveTime) > player.LastSave || info->Level > player.level();
    if (!isNewer && !player.IsNewProfile) return;
    levelOnServer = info->Level;
    UIDialog::ShowQueued(
        DialogTitle,
        Language::Get(LoadMessage.tag, {std::to_string(info->Level), DateAndTime(info->SaveTime)}),
        {UIDialog::Button(UIDialog::Kind::ButtonBlue, LoadConfirm, [this] { StartRoutine(this, DoLoad()); }),
         UIDialog::Button(UIDialog::Kind::ButtonRed, LoadRefuse, {})});
}

// ---- The preview ----

Routine ProfileLoader::DoLoad() {
    // The town is played until the copy is here. What can't be saved then would be lost with the way back.
    Ref<Player> player = Player::Current();
    std::string user = player->UserId();
    co_await StartRoutine(this, ServerDataTransfer::getDataFromServer(user));
    const TextMap* copy = ServerDataTransfer::GetCachedString(user);
    GUIManager::CloseAllWindows(true);
    if (!copy || !IsAtHome() || !player->Loaded() || !SaveNow()) {
        ShowFailure();
        co_return;
    }
    // Where the load looks first.
    ServerDataTransfer::SaveDataOnPref(user, *copy, user);
    Subscribe();
    co_await player->Load(user);
    Preferences::Delete(user);
    if (player->Loaded()) {
        question = Extensions::CallTimeout(
            this, [this] { ShowReplaceDialog(); }, firstQuestionAfter);
    } else {
        DoRevert();
        ShowFailure();
    }
}

void ProfileLoader::ShowFailure() {
    auto tell = [this] {
        UIDialog::ShowQueued(DialogTitle, LoadFailedMessage, {UIDialog::ButtonDefault(LoadFailedOK, {})});
    };
    Extensions::CallTimeout(this, tell, failureAfter);
}

void ProfileLoader::Subscribe() {
    Player::CanSave.Add(&ProfileLoader::DisabeSaves);
    Player::OnLoaded.Add(this, &ProfileLoader::OnLoaded);
}

void ProfileLoader::Unsubscribe() {
    question.Stop();
    Player::CanSave.Remove(&ProfileLoader::DisabeSaves);
    Player::OnLoaded.Remove(this, &ProfileLoader::OnLoaded);
}

void ProfileLoader::OnLoaded(Player* player, bool) {
    // Any other town ends the preview.
    if (!player->IsCurrent() || player->IsOwnProfile()) return Unsubscribe();
    if (player->level() == 1 && levelOnServer > 1) player->SetLevel(levelOnServer);
}

// ---- The choice ----

void ProfileLoader::ShowReplaceDialog() {
    UIDialog::Show(DialogTitle, PreviewModeMessage,
                   {UIDialog::Button(UIDialog::Kind::ButtonBlue, PreviewModeReplace, [this] { DoReplace(); }),
                    UIDialog::ButtonDefault(PreviewModeAskLater, [this] { RemindLater(); }),
                    UIDialog::Button(
                        UIDialog::Kind::ButtonRed, PreviewModeCancel, [this] { DoRevert(); }, true)});
    // A lesson may have forbidden it.
    if (!GUIManager::IsWindowOpened<UIDialog>()) RemindLater();
}

void ProfileLoader::DoReplace() {
    Unsubscribe();
    Player* player = Player::Current();
    player->TakeOver();
    // Else the next login would offer the same copy again.
    player->LastSave = player->LastSaveUpdated;
    player->Save();
}

void ProfileLoader::RemindLater() {
    question = Extensions::CallTimeout(
        this, [this] { ShowReplaceDialog(); }, nextQuestionAfter);
}

// In the next frame, as the question may just make way for another window.
void ProfileLoader::DoRevert() {
    auto load = [this] {
        // On the way to a friend nothing may be saved yet; the way home leads to the own town.
        if (!IsAtHome()) return;
        Unsubscribe();
        GUIManager::CloseAllWindows(true);
        Player::Current()->Load();
    };
    Extensions::CallTimeout(this, load);
}
