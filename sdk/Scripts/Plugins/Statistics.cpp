#include "sdk/Scripts/Plugins/Statistics.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Preferences.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Scene.h"
#include "sdk/Scripts/BannerRouter/BannerRouter.h"
#include "sdk/Scripts/Config/CurrentBundle.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Plugins/PlatformService.h"
#include "sdk/Scripts/Tools/NativeTools.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr std::size_t cacheSize = 255;
constexpr int attempts = 5;
// An absence longer than this ends the first session.
constexpr std::int64_t sessionGap = 180;
// Begins what the upload itself logs, which is never uploaded.
constexpr const char* ownFailure = "Error while sending log ";

// Paths hold the name of the player's account.
std::string WithoutFolders(std::string text) {
    const char* home = std::getenv("HOME");
    for (const std::string& folder : {Preferences::Folder(), std::string(home ? home : "")}) {
        if (folder.size() > 1) text = Text::Replace(text, folder, "~");
    }
    return text;
}

WebForm MakeForm() {
    WebForm form;
    form.fields = {
        {"imei", NativeTools::IMEI()},           {"udid", DeviceInfo::UniqueId()},
        {"bundle", CurrentBundle::identifier()}, {"platform", std::string(NameOf(CurrentBundle::platform()))},
        {"version", CurrentBundle::version()},   {"revision", std::to_string(CurrentBundle::revision())}};
    return form;
}

}  // namespace

void Statistics::OnWake() {
    if (!instance.TakeIfNone(this)) return Destroy(GetObject());
    Scenes::KeepForever(GetObject());
    FirstSession = !Player::HaveSaves();
    Player::OnLevelUp.Add(this, &Statistics::OnLevelUp);
}

void Statistics::OnEnabled() {
    if (instance != this || BuildSettings::Get("log.address").empty()) return;
    SubscribeHandle();
    StartRoutine(this, RequestAddress());
}

void Statistics::OnDestroy() {
    if (instance == this) _handeled = nullptr;
}

void Statistics::OnPause(bool paused) {
    if (!FirstSession) return;
    if (paused) {
        pauseTime = Time::Unix();
    } else if (pauseTime > 0 && Player::Current() && Player::Current()->Loaded()) {
        FirstSession = Time::Unix() - pauseTime <= sessionGap;
    }
}

void Statistics::PreloaderPhase(int phase, int subPhase) {
    if (!FirstSession) return;
    exLoadEvent = fmt::format("loading_{}_s1", phase) + (subPhase > 0 ? fmt::format("_{}", subPhase) : "");
}

void Statistics::OnLevelUp(Player* player) {
    if (player->IsCurrent() && player->Loaded()) LevelUp(player->level());
}

void Statistics::LevelUp(int level) {
    BannerRouter::SetEvent(RouterEvent::LEVEL, std::to_string(level));
}

// ---- What is reported ----

void Statistics::SubscribeHandle() {
    if (_handeled) return;
    _handeled = Log::Watch([](LogType type, std::string_view line) {
        if (type != LogType::Error && type != LogType::Exception) return;
        // Other threads log, too.
        PlatformReports::Post([log = std::string(line), type] {
            if (instance) instance->HandleLog(log, "", type);
        });
    });
}

void Statistics::UnsubscribeSysLog() {
    Log::SetFilter(LogType::Assert);
    _handeled = nullptr;
    Cache.clear();
    _sysurl.clear();
    if (OnFirstWave) OnFirstWave(false);
}

void Statistics::HandleLog(const std::string& log, const std::string& trace, LogType type) {
    if (_handeled && !log.starts_with(ownFailure)) StoreLog(log, trace, type);
}

void Statistics::StoreLog(const std::string& log, const std::string& trace, LogType type) {
    const bool isOpen = !_sysurl.empty();
    if (Cache.size() >= cacheSize || (isOpen && log.find(_sysurl) != std::string::npos)) return;
    Cache.push_back(
        WithoutFolders(fmt::format("level: {}\r\nMessage: {}\r\nTrace: {}\r\n", NameOf(type), log, trace)));
    if (isOpen && !uploading.IsRunning()) uploading = StartRoutine(this, UploadSysLog());
}

// ---- The server ----

Routine Statistics::RequestAddress() {
    auto request = WebRequest::Post(BuildSettings::Get("log.address") + "/syslog/index5.php", MakeForm());
    while (!request->IsDone()) co_await NextFrame();
    if (!request->Error().empty() || request->Reply().empty()) {
        UnsubscribeSysLog();
        co_return;
    }
    std::vector<std::string> lines = Text::Split(request->Reply(), '\n');
    if (lines.size() >= 2 && ParseInteger<int>(lines[1])) _sysurl = Text::Trim(lines[0]);
    if (!WebRequest::CanPost(_sysurl)) {
        UnsubscribeSysLog();
        co_return;
    }
    Log::Info(CurrentBundle::fullInfo(false));
    uploading = StartRoutine(this, UploadSysLog());
    if (OnFirstWave) OnFirstWave(true);
}

// One after another: what fails each frame would open a connection each frame while the server is silent.
Routine Statistics::UploadSysLog() {
    co_await NextFrame();
    while (!Cache.empty()) {
        std::string entry = std::move(Cache.front());
        Cache.pop_front();
        co_await SendData(std::move(entry));
    }
}

Routine Statistics::SendData(std::string data) {
    WebForm form = MakeForm();
    form.fields.emplace_back("data", std::move(data));
    for (int attempt = 0; attempt < attempts && _handeled; ++attempt) {
        std::shared_ptr<WebRequest> request;
        try {
            request = WebRequest::Post(_sysurl, form, ServerConfig::LOADING_TIMEOUT);
        } catch (const std::exception& error) {
            Log::Error(std::string(ownFailure) + error.what());
            co_return;
        }
        while (!request->IsDone()) co_await Seconds(0.03);
        if (request->Error().empty()) {
            if (request->Reply().starts_with("Stop")) UnsubscribeSysLog();
            co_return;
        }
        co_await Seconds(0.3);
    }
}
