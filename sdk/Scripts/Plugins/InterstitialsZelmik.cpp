#include "sdk/Scripts/Plugins/InterstitialsZelmik.h"

#include <functional>
#include <utility>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Config/BundleManager.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Plugins/InterstitialsWrapper.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

namespace {
constexpr const char* section = "interad";
}

void InterstitialsZelmik::FilteredAdSettings::Fields(FieldVisitor& fields) {
    AdAudience::Fields(fields);
    fields("disabled", disabled)("cooldownTime", cooldownTime);
}

void InterstitialsZelmik::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("trackedWindows", trackedWindows)("minLevel", minLevel)("disabled", disabled);
    fields("cooldownTime", cooldownTime)("initialCooldown", initialCooldown)("onLoadCooldown",
                                                                             onLoadCooldown);
    fields("filteredSettings", filteredSettings);
}

void InterstitialsZelmik::OnWake() {
    if (!instance.TakeIfNone(this)) Destroy(this);
}

void InterstitialsZelmik::Start() {
    PlayerData::SerializationSubscribe<JsonObject>(section, this, &InterstitialsZelmik::Serialize,
                                                   &InterstitialsZelmik::Deserialize);
    AdSources::Make<InterstitialsWrapper>(
        GetObject(), BundleManager::InterstitialAdPlacements(), interstitialSources,
        [this](InterstitialsWrapper& source) {
            source.InterLoaded = std::bind_front(&InterstitialsZelmik::Loaded, this);
            source.InterShown = std::bind_front(&InterstitialsZelmik::Shown, this);
        });
    GUIManager::OnWindowClosed().Add(this, &InterstitialsZelmik::OnWindowClosed);
    LoadAds();
}

int InterstitialsZelmik::CoolDownTime() const {
    const FilteredAdSettings* filtered = AdAudience::Find(filteredSettings);
    return filtered ? filtered->cooldownTime : cooldownTime;
}
bool InterstitialsZelmik::Disabled() const {
    const FilteredAdSettings* filtered = AdAudience::Find(filteredSettings);
    return filtered ? filtered->disabled : disabled;
}

// ---- Showing ----

bool InterstitialsZelmik::IsInterstitialAdReady() {
    Player* player = Player::Current();
    return instance && player && Player::Active() == player && player->level() >= instance->minLevel &&
           !instance->Disabled() && Clocks::time >= nextShow;
}

void InterstitialsZelmik::OnWindowClosed(WindowBase* window) {
    if (!IsInterstitialAdReady()) return;
    for (const ClassInfo* tracked : trackedWindows) {
        if (tracked == &window->GetClass()) return ShowInterstitial(tracked->name);
    }
}

void InterstitialsZelmik::ShowInterstitial(const std::string& windowName) {
    if (!instance || instance->interstitialSources.empty()) return;
    lastWindow = windowName;
    InterstitialsWrapper* source =
        AdSources::Best(instance->interstitialSources, &InterstitialsWrapper::IsInterReady);
    if (source) source->ShowInter();
}

void InterstitialsZelmik::Shown(bool isOK, const InterAdPlacementData& placement) {
    if (isOK) nextShow = Clocks::time + CoolDownTime();
    Delay::Call([self = Ref(this), isOK, provider = placement.providerName] {
        OnInterShown(isOK, std::exchange<std::string>(lastWindow, {}), provider);
        if (self) self->LoadAds();
    });
}

// ---- Loading ----

void InterstitialsZelmik::Loaded(bool isOK, const InterAdPlacementData&) {
    if (isOK) OnInterReady();
    LoadAds();
}

void InterstitialsZelmik::LoadAds() {
    bool isBusy = AdSources::Load(interstitialSources, &InterstitialsWrapper::IsInterReady,
                                  &InterstitialsWrapper::IsInterLoading) == AdSources::LoadState::Busy;
    if (isBusy && !waitAndLoad.IsRunning()) waitAndLoad = StartRoutine(this, ReloadLater());
}

Routine InterstitialsZelmik::ReloadLater() {
    co_await Seconds(45);
    waitAndLoad = {};
    LoadAds();
}

// ---- The profile ----

JsonObject InterstitialsZelmik::Serialize(Player*) const {
    return {{"next", std::int64_t(nextShow)}};
}

void InterstitialsZelmik::Deserialize(Player* player, const JsonObject& data) {
    if (!player->IsCurrent()) return;
    std::int64_t now = Clocks::time;
    nextShow = Clocks::Limited(JSONHelper::Get(data, "next", now + initialCooldown),
                               std::max(initialCooldown, CoolDownTime()));
    if (now >= nextShow) nextShow = now + onLoadCooldown;
}
