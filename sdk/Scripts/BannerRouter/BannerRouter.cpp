#include "sdk/Scripts/BannerRouter/BannerRouter.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <set>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Preferences.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Scene.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendly.h"
#include "sdk/Examples/BannerRouter/QuitWindow.h"
#include "sdk/Scripts/Config/BannerRouterConfig.h"
#include "sdk/Scripts/Config/CurrentBundle.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/NativeTools.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* stateKey = "vrenn";
constexpr float disabled = std::numeric_limits<float>::max();
constexpr float promotionPause = 300;
constexpr float attemptPause = 5;
// Events that come together are reported together.
constexpr float reportDelay = 10;
// Without a table the server answers a word at most.
constexpr std::size_t longestWord = 5;
// Enough for a thousand games. The game stands still for seconds over one ten times as long.
constexpr std::size_t longestTable = 256 << 10;

std::string ServerAddress() {
    return BannerRouterConfig::serverURL() + std::string(NameOf(CurrentBundle::platform())) + "/" +
           CurrentBundle::identifier() + "/index4.php";
}

using FormFields = std::vector<std::pair<std::string, std::string>>;

std::shared_ptr<WebRequest> Send(const FormFields& news) {
    WebForm form;
    form.fields = {{"udid", DeviceInfo::UniqueId()}, {"imei", NativeTools::IMEI()}};
    form.fields.insert(form.fields.end(), news.begin(), news.end());
    form.fields.emplace_back("lang", Text::Lower(NameOf(Language::CurrentLanguage())));
    form.fields.emplace_back("ver", CurrentBundle::version());
    form.fields.emplace_back("ins", NativeTools::InstallerId());
    if (const std::string id = SocialManager::id(); !id.empty()) form.fields.emplace_back("fbid", id);
    return WebRequest::Post(ServerAddress(), form, ServerConfig::LOADING_TIMEOUT, longestTable);
}

std::string NumberOf(RouterEvent event) {
    return std::to_string(int(event));
}

bool IsInstalled(const std::string& link) {
    return NativeTools::CheckPackageAppIsPresent(NativeTools::BundleFromLink(link), false);
}

// What can't be saved would be lost, but noted as paid.
bool CanPay() {
    bool canSave = Player::Current()->Loaded();
    Player::CanSave(canSave);
    return canSave;
}

// The links come from the server.
bool LeadsToGame(const std::string& link) {
    constexpr std::string_view starts[] = {"https://", "http://", "market://", "amzn://"};
    if (std::ranges::any_of(starts, [&](auto start) { return link.starts_with(start); })) return true;
    Log::Warning("This leads neither to the web nor to a store: " + link);
    return false;
}

}  // namespace

void BannerRouter::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("InstallRewardRubies", InstallRewardRubies);
}

void BannerRouter::OnWake() {
    if (!instance.TakeIfNone(this)) return Destroy(GetObject());
    Scenes::KeepForever(GetObject());
    files = std::make_unique<FileLoader>("vrenn", this, ServerAddress());
    timer = promotionPause;
    Player::OnLoaded.Add(this, &BannerRouter::OnLoaded);
}

void BannerRouter::Start() {
    ReadState();
    SetEvent(isFirstLoad ? RouterEvent::FIRST : RouterEvent::LOGIN);
}

void BannerRouter::OnDisabled() {
    if (instance == this) SetEvent(RouterEvent::NONE);
}

void BannerRouter::OnLoaded(Player*, bool) {
    if (Player::FBAvailible()) CheckInstalledGames();
}

// ---- What the server is told ----

void BannerRouter::SetEvent(RouterEvent event, const std::string& value) {
    if (!instance || BannerRouterConfig::serverURL().empty()) return;
    instance->reporting.Stop();
    if (event != RouterEvent::NONE) instance->events[event] = value;
    if (event == RouterEvent::NONE || event == RouterEvent::CLICK || event == RouterEvent::LEVEL) {
        if (!instance->events.empty()) instance->Report();
    } else {
        instance->reporting = StartRoutine(instance, instance->ReportSoon());
    }
}

std::shared_ptr<WebRequest> BannerRouter::Report() {
    std::string news;
    for (const auto& [event, value] : events) news += NumberOf(event) + "|" + value + "^";
    events.clear();
    return Send({{"event", news}});
}

std::shared_ptr<WebRequest> BannerRouter::SendRemoteConfigSettings(const std::string& group,
                                                                   const std::string& settings) {
    const std::string line = Text::Replace(Text::Replace(settings, "\n", " "), "\r", " ");
    return Send({{"event", NumberOf(RouterEvent::REMOTECONFIG)}, {"grp", group}, {"str", line}});
}

Routine BannerRouter::ReportSoon() {
    co_await Seconds(reportDelay);
    // One table at a time.
    co_await asking;
    AskForTable();
}

// ---- What the server answers ----

void BannerRouter::AskForTable() {
    if (!asking.IsRunning() && !BannerRouterConfig::serverURL().empty())
        asking = StartRoutine(this, WaitForTable());
}

Routine BannerRouter::WaitForTable() {
    const OrderedMap<RouterEvent, std::string> reported = events;
    auto request = Report();
    while (!request->IsDone()) co_await NextFrame();
    if (!request->Error().empty()) {
        // The next report tells them again, or what came since in their place.
        for (const auto& [event, value] : std::exchange(events, reported)) events[event] = value;
    } else if (request->Reply().size() > longestWord) {
        if (auto table = BannerTable::Read(request->Reply())) Take(*table);
    }
}

void BannerRouter::Take(const std::vector<BannerTable::Row>& table) {
    files->Actualize(false);
    for (const BannerTable::Row& row : table) {
        Register(FileType::PICTURE, row.art, row);
        Register(FileType::ICON, row.icon, row);
    }
    files->DelNonActual();
    files->UpdateFiles([this](bool) { CheckChangesWhenLoaded(); });
    CheckInstalledGames();
}

void BannerRouter::Register(FileType type, const std::string& url, const BannerTable::Row& row) {
    if (url.empty()) return;
    LoadedFile* file = files->getFile(row.name, type);
    if (file->check() != row.checksum || file->url().empty()) {
        // Its copy lies where the old address says.
        file->Clear();
        file->SetValue(FileParam::URL, url);
    }
    file->SetValue(FileParam::LINK, row.link);
    file->SetValue(FileParam::CHECK, row.checksum);
    file->SetValue(FileParam::DESCR, row.name);
    if (!row.perc.empty()) file->SetValue(FileParam::WEIGHT, row.perc);
    if (!row.time.empty()) file->SetValue(FileParam::TIME, row.time);
    file->fileActual = true;
}

// ---- What the device has ----

void BannerRouter::ReadState() {
    const std::string text = Preferences::GetText(stateKey);
    isFirstLoad = text.empty();
    try {
        const JsonObject state = JsonObject::FromJson(text);
        files->Deserialize(JSONHelper::Get(state, "list", ""));
        for (const auto& [link, value] : JSONHelper::Get<JsonObject>(state, "install"))
            installState[link] = InstallState(Extensions::Cast<int>(value));
    } catch (const std::exception&) {
        // The next table brings all of it again.
    }
}

bool BannerRouter::WriteState() const {
    JsonObject install;
    for (const auto& [link, state] : installState) install.Set(link, int(state));
    const std::string state = JsonObject{{"list", files->Serialize()}, {"install", install}}.ToJson();
    const bool isNews = Preferences::GetText(stateKey) != state;
    Preferences::SetText(stateKey, state);
    return isNews;
}

void BannerRouter::CheckChangesWhenLoaded() {
    std::erase_if(ready, [](const Ref<LoadedFile>& file) { return !file || !file->loaded(); });
    const std::size_t before = ready.size();
    for (const Ref<LoadedFile>& file : files->files) {
        if (!file->IsPicture() || !file->loaded()) continue;
        Extensions::AddOnce(ready, file);
        // Nobody is paid for a game that was there before its banner.
        if (!installState.contains(file->link()))
            installState[file->link()] =
                IsInstalled(file->link()) ? InstallState::Rewarded : InstallState::Absent;
    }
    if (ready.size() > before) Updated(true);
    if (WriteState()) Preferences::Flush();
}

std::vector<LoadedFile*> BannerRouter::Ready(FileType type) {
    if (!instance) return {};
    auto find = [type] {
        std::vector<LoadedFile*> found;
        for (const Ref<LoadedFile>& file : instance->ready) {
            if (file && file->type() == type) found.push_back(file);
        }
        return found;
    };
    std::vector<LoadedFile*> found = find();
    if (!found.empty()) return found;
    instance->CheckChangesWhenLoaded();
    return find();
}

// ---- Which one is shown ----

LoadedFile* BannerRouter::GetRandom(FileType type, const std::string& exclude) {
    std::vector<LoadedFile*> candidates = Ready(type);
    // Leaves all when none would remain.
    auto prefer = [&candidates](auto isPreferred) {
        if (std::ranges::any_of(candidates, isPreferred)) std::erase_if(candidates, std::not_fn(isPreferred));
    };
    if (type == FileType::PICTURE) {
        prefer([](const LoadedFile* file) {
            return instance->installState[file->link()] != InstallState::Rewarded;
        });
    }
    if (!exclude.empty()) prefer([&](const LoadedFile* file) { return file->check() != exclude; });
    auto weight = [](const LoadedFile* file) { return std::max(0, file->GetIntValue(FileParam::WEIGHT)); };
    std::int64_t total = 0;
    for (const LoadedFile* file : candidates) total += weight(file);
    std::int64_t left = Random::Range(0, LimitToInt(total));
    for (LoadedFile* file : candidates) {
        left -= weight(file);
        if (left < 0) return file;
    }
    return candidates.empty() ? nullptr : candidates.back();
}

LoadedFile* BannerRouter::FindBanner(const std::string& checksum) {
    const std::vector<LoadedFile*> all = banners();
    auto found = std::ranges::find(all, checksum, &LoadedFile::check);
    return found == all.end() ? GetRandomBanner() : *found;
}

void BannerRouter::ClickBanner(LoadedFile* file) {
    if (!file) return Log::Warning("Empty file ");
    SetEvent(RouterEvent::CLICK, file->check());
    const std::string link = file->link();
    InstallState& state = instance->installState[link];
    if (state != InstallState::Rewarded) state = InstallState::Tapped;
    if (LeadsToGame(link)) NativeTools::OpenURL(link);
}

void BannerRouter::ClickIcon(LoadedFile* file) {
    if (!file) return Log::Warning("Empty file");
    SetEvent(RouterEvent::CLICK, file->check());
    if (LeadsToGame(file->link())) NativeTools::OpenAppLink(file->link());
}

// ---- The reward for a new game ----

void BannerRouter::OnFocus(bool focused) {
    if (focused) CheckInstalledGames();
}

void BannerRouter::CheckInstalledGames() {
    bool isRewardDue = false;
    for (auto& [link, state] : installState) {
        if (state == InstallState::Rewarded) continue;
        state = IsInstalled(link) ? InstallState::Installed : InstallState::Absent;
        isRewardDue |= state == InstallState::Installed;
    }
    if (!isRewardDue) return;
    // Each return to the game comes here, but what has been collected by then isn't offered again.
    GUIManager::CallInQueue([] { instance->OfferReward(); });
}

int BannerRouter::CountRewards() const {
    // A game whose link has changed is there with both.
    std::set<std::string> games;
    for (const auto& [link, state] : installState) {
        if (state == InstallState::Installed) games.insert(NativeTools::BundleFromLink(link));
    }
    return int(games.size());
}

void BannerRouter::OfferReward() {
    const int count = CountRewards();
    if (count == 0 || !CanPay()) return;
    std::string names;
    for (const auto& [link, state] : installState) {
        if (state != InstallState::Installed) continue;
        auto banner = std::ranges::find_if(files->files, [&](const Ref<LoadedFile>& file) {
            return file->type() == FileType::PICTURE && file->link() == link;
        });
        if (banner != files->files.end()) names += "\n" + (*banner)->GetValue(FileParam::DESCR);
    }
    UIDialog::Show(Language::Get("gift_default_title"),
                   Language::Get("Vrenn_reward", {std::to_string(count)}) + names,
                   {UIDialog::Button(
                       UIDialog::Kind::ButtonDefault, Language::Get("collect"),
                       [] { instance->CollectReward(); }, true)},
                   {Item::Gems(InstallRewardRubies * count)});
}

void BannerRouter::CollectReward() {
    const int count = CountRewards();
    // The way home closes the dialog when the town is about to be read. It is offered again there.
    if (count == 0 || !CanPay()) return;
    for (auto& [link, state] : installState) {
        if (state == InstallState::Installed) state = InstallState::Rewarded;
    }
    Player* player = Player::Current();
    Ref<EntityBase> storage = player->Entities->GetEntity("Storage");
    player->Items->AddItem(Item::GemId(), InstallRewardRubies * count,
                           storage ? storage->ViewGameObject() : nullptr, StatisticTag::PROMO,
                           ProcessMethod::NoCheck);
    // Both reach the disk together, so that it is paid once.
    WriteState();
    player->Save();
    GUIManager::OpenWindow<UISuperFriendly>();
}

// ---- The window that comes by itself ----

void BannerRouter::ResetTimer() {
    if (instance && instance->timer == disabled) instance->timer = promotionPause;
}
void BannerRouter::HoldTimer() {
    if (instance) instance->timer = attemptPause;
}
void BannerRouter::DisableTimer() {
    if (instance) instance->timer = disabled;
}

void BannerRouter::OnPause(bool) {
    const Player* player = Player::Current();
    if (player && (player->level() < 5 || player->IsDateChanged || player->IsDateChangedNow())) ResetTimer();
}

void BannerRouter::Update() {
    if ((timer -= Time::Delta()) >= 0) return;
    HoldTimer();
    Player* player = Player::Current();
    if (!player || !player->Loaded()) return;
    if (banners().empty()) return AskForTable();
    if (player->level() > 3 && Player::Active() == player) ShowPromotion();
}

void BannerRouter::ShowPromotion() {
    if (GameCamera::IsRestricted(GameCamera::Restrictions::Clicks)) return;
    DisableTimer();
    GUIManager::CallInQueue([] {
        if (Player::FBAvailible()) {
            GUIManager::OpenWindow<UISuperFriendly>();
        } else {
            QuitWindow::Show(false);
        }
    });
}
