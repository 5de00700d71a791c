#include "sdk/Scripts/Plugins/AdsZelmik.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "sdk/Scripts/Config/BundleManager.h"
#include "sdk/Scripts/Plugins/VideoAdsWrapper.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"
#include "sdk/Scripts/User/PlayerValue.h"

namespace {

constexpr const char* section = "ads";

int EvaluateFor(const Player& player, const Expression& formula) {
    float power = player.LifeTimeValue ? float(player.LifeTimeValue->SpendingPower()) : 0;
    return formula.EvaluateToInt({{"S", power}, {"L", player.level()}});
}

std::string KeyOf(const AdsZelmik::AdTagSettings& settings) {
    return "tag_" + settings.tag.Value;
}
std::string KeyOf(const VideoAdsWrapper& source) {
    return "shows_" + source.ProviderNameShort();
}

}  // namespace

void AdsZelmik::PoolSettings::Fields(FieldVisitor& fields) {
    fields("unlimited", unlimited)("cooldownTimeExp", cooldownTimeExp)("poolSizeExp", poolSizeExp);
}

void AdsZelmik::FilteredAdSettings::Fields(FieldVisitor& fields) {
    AdAudience::Fields(fields);
    PoolSettings::Fields(fields);
}

void AdsZelmik::AdTagSettings::Fields(FieldVisitor& fields) {
    fields("tag", tag.Value)("unlimited", unlimited)("showsPerDay", showsPerDay);
}

void AdsZelmik::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    settings.Fields(fields);
    fields("minLevel", minLevel)("filteredSettings", filteredSettings)("tagSettings", tagSettings);
}

void AdsZelmik::OnWake() {
    if (!instance.TakeIfNone(this)) Destroy(this);
}

void AdsZelmik::Start() {
    for (AdTagSettings& tag : tagSettings) tag.showsLeft = tag.showsPerDay;
    _currentPoolSize = PoolSize();
    AdSources::Make<VideoAdsWrapper>(GetObject(), BundleManager::adsFullInfo(), videoSources,
                                     [this](VideoAdsWrapper& source) {
                                         source.VideoLoaded = std::bind_front(&AdsZelmik::Loaded, this);
                                         source.VideoShown = std::bind_front(&AdsZelmik::Watched, this);
                                     });
    // When all stands that has a part in it: what is stored is read at once.
    PlayerData::SerializationSubscribe<JsonObject>(section, this, &AdsZelmik::Serialize,
                                                   &AdsZelmik::Deserialize);
    LoadVideo();
}

// ---- How many are left ----

const AdsZelmik::PoolSettings& AdsZelmik::ApplicableSettings() const {
    const FilteredAdSettings* filtered = AdAudience::Find(filteredSettings);
    return filtered ? *filtered : settings;
}

int AdsZelmik::PoolSize() const {
    return EvaluateFor(*Player::Current(), ApplicableSettings().poolSizeExp);
}
int AdsZelmik::CoolDownTime() const {
    return EvaluateFor(*Player::Current(), ApplicableSettings().cooldownTimeExp);
}

int AdsZelmik::currentPoolSize() {
    const int size = PoolSize();
    if (UnlimitedAds()) return size;
    // What has been refilled stays, also when the clock goes back.
    lastShow = std::min(std::int64_t(lastShow), Clocks::time);
    const std::int64_t step = std::max(2, CoolDownTime());
    const std::int64_t refilled = (Clocks::time - lastShow) / step;
    // Also what doesn't fit yet, for the pool may grow with the player.
    _currentPoolSize = LimitToInt(_currentPoolSize + refilled);
    lastShow = lastShow + refilled * step;
    return std::min(int(_currentPoolSize), size);
}

void AdsZelmik::SetCurrentPoolSize(int size) {
    _currentPoolSize = size;
    // The step that has begun goes on.
    std::int64_t elapsed = std::max<std::int64_t>(0, Clocks::time - lastShow);
    lastShow = Clocks::time - elapsed % std::max(6, CoolDownTime());
}

AdsZelmik::AdTagSettings* AdsZelmik::FindSettings(const AdTag& tag) {
    auto found = std::ranges::find(tagSettings, tag, &AdTagSettings::tag);
    return found == tagSettings.end() ? nullptr : &*found;
}

int AdsZelmik::GetLeftCount(const AdTag& tag) {
    if (!instance) return 0;
    const AdTagSettings* daily = instance->FindSettings(tag);
    return daily ? daily->showsLeft : instance->currentPoolSize();
}

int AdsZelmik::GetPoolSize(const AdTag& tag) {
    if (!instance) return 0;
    const AdTagSettings* daily = instance->FindSettings(tag);
    return daily ? daily->showsPerDay : instance->PoolSize();
}

// ---- Showing ----

bool AdsZelmik::videoLoaded() const {
    return AdSources::Best(videoSources, &VideoAdsWrapper::IsVideoReady) != nullptr;
}

bool AdsZelmik::IsVideoSkipEnabled(const std::string& actionID) {
    return Extensions::Execute(AllowSkipVideos, actionID);
}

bool AdsZelmik::RewardVideoReady(const AdTag& tag) {
    Player* player = Player::Current();
    if (!instance || !player || Player::Active() != player || player->level() < instance->minLevel)
        return false;
    if (IsVideoSkipEnabled(tag.Value)) return true;
    const AdTagSettings* daily = instance->FindSettings(tag);
    bool isLeft = daily ? daily->unlimited || daily->showsLeft > 0
                        : instance->UnlimitedAds() || instance->currentPoolSize() > 0;
    return isLeft && instance->videoLoaded();
}

void AdsZelmik::ShowRewardVideo(Callback onComplete, const std::string& actionID) {
    VideoAdsWrapper* source =
        instance ? AdSources::Best(instance->videoSources, &VideoAdsWrapper::IsVideoReady) : nullptr;
    if (!source) return onComplete(IsVideoSkipEnabled(actionID));
    lastAction = actionID;
    lastRequest = std::move(onComplete);
    source->ShowVideo();
}

void AdsZelmik::Watched(bool isOK, const AdPlacementData& placement) {
    // Providers report both the reward and the closing. The first report takes the request with it.
    Callback request = std::exchange<Callback>(lastRequest, {});
    if (!request) {
        Log::Error("No action on video reward! Probably double event call from " + placement.providerName +
                   "_" + placement.tierName);
        Delay::Call([self = Ref(this)] {
            if (self) self->LoadVideo();
        });
        return;
    }
    std::string action = std::exchange<std::string>(lastAction, {});
    if (isOK) {
        AdTagSettings* daily = FindSettings(AdTag(action));
        if (daily && !daily->unlimited) --daily->showsLeft;
        if (!daily && !UnlimitedAds()) SetCurrentPoolSize(currentPoolSize() - 1);
    }
    Delay::Call([self = Ref(this), isOK, request, action,
                 source = placement.providerName + "_" + placement.tierName] {
        request(isOK);
        OnVideoShown(isOK, action, source);
        if (self) self->LoadVideo();
    });
}

// ---- Loading ----

void AdsZelmik::Loaded(bool isOK, const AdPlacementData&) {
    if (isOK) OnVideoReady();
    LoadVideo();
}

void AdsZelmik::LoadVideo() {
    if (AdSources::Load(videoSources, &VideoAdsWrapper::IsVideoReady, &VideoAdsWrapper::IsVideoLoading) !=
        AdSources::LoadState::Busy)
        return;
    Delay::CallIn(
        [self = Ref(this)] {
            if (self) self->LoadVideo();
        },
        15);
}

// ---- The profile ----

JsonObject AdsZelmik::Serialize(Player* player) {
    JsonObject data{{"last", std::int64_t(lastShow)}, {"pool", int(_currentPoolSize)}};
    bool isNewDay = player->IsDateChangedNow();
    for (AdTagSettings& tag : tagSettings) {
        if (tag.unlimited || tag.showsLeft >= tag.showsPerDay) continue;
        if (isNewDay) {
            tag.showsLeft = tag.showsPerDay;
        } else {
            data.Set(KeyOf(tag), tag.showsLeft);
        }
    }
    for (const Ref<VideoAdsWrapper>& source : videoSources) {
        if (isNewDay) {
            source->SetShowCount(0);
        } else {
            data.Set(KeyOf(*source), source->showCount());
        }
    }
    return data;
}

void AdsZelmik::Deserialize(Player* player, const JsonObject& data) {
    // What a friend has watched is his own.
    if (!player->IsCurrent()) return;
    lastShow = std::max<std::int64_t>(0, JSONHelper::Get(data, "last", Clocks::time));
    _currentPoolSize = JSONHelper::Get(data, "pool", PoolSize());
    const JsonObject today = player->IsDateChanged ? nullptr : data;
    for (AdTagSettings& tag : tagSettings) {
        if (!tag.unlimited) tag.showsLeft = JSONHelper::Get(today, KeyOf(tag), tag.showsPerDay);
    }
    for (const Ref<VideoAdsWrapper>& source : videoSources) {
        source->SetShowCount(JSONHelper::Get(today, KeyOf(*source), 0));
    }
    SetCurrentPoolSize(currentPoolSize());
}
