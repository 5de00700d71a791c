#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Config/AdPlacementData.h"
#include "sdk/Scripts/Plugins/AdSources.h"
#include "sdk/Scripts/Plugins/AdTag.h"
#include "sdk/Scripts/Tools/Expression.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class Player;
class VideoAdsWrapper;

// Videos that the player watches for a reward. Those for a tag have an allowance for each day, the others
// share a pool that refills.
class AdsZelmik : public Component {
public:
    using AdPlacementData = ::AdPlacementData;
    using Callback = std::function<void(bool)>;
    // Whether an action is rewarded without a video.
    using checkVideoSkipDelegate = ConsentEvent<const std::string&>;

    struct PoolSettings {
        bool unlimited = false;
        // In seconds for each unit. L is the player's level, S how freely he spends.
        Expression cooldownTimeExp;
        Expression poolSizeExp;

        void Fields(FieldVisitor& fields);
    };
    struct FilteredAdSettings : AdAudience, PoolSettings {
        void Fields(FieldVisitor& fields);
    };
    struct AdTagSettings {
        AdTag tag;
        bool unlimited = false;
        int showsPerDay = 3;
        int showsLeft = 0;

        void Fields(FieldVisitor& fields);
    };

    // Whether the reward is earned, the action, who showed it.
    inline static Static<Event<bool, const std::string&, const std::string&>> OnVideoShown;
    inline static Static<Event<>> OnVideoReady;
    inline static Static<checkVideoSkipDelegate> AllowSkipVideos;

    PoolSettings settings;
    int minLevel = 0;
    // The first that applies takes the place of the settings.
    std::vector<FilteredAdSettings> filteredSettings;
    std::vector<AdTagSettings> tagSettings;
    std::vector<Ref<VideoAdsWrapper>> videoSources;

    // Whether one can be offered for the action now.
    static bool RewardVideoReady(const AdTag& tag);
    // Says later whether the reward is earned. The limits are the caller's to ask for.
    static void ShowRewardVideo(Callback onComplete, const std::string& actionID);
    static int GetLeftCount(const AdTag& tag);
    static int GetPoolSize(const AdTag& tag);
    static bool IsVideoSkipEnabled(const std::string& actionID);

    int currentPoolSize();
    void SetCurrentPoolSize(int size);
    int PoolSize() const;
    int CoolDownTime() const;
    bool UnlimitedAds() const { return ApplicableSettings().unlimited; }
    bool videoLoaded() const;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

private:
    const PoolSettings& ApplicableSettings() const;
    AdTagSettings* FindSettings(const AdTag& tag);
    void LoadVideo();
    void Loaded(bool isOK, const AdPlacementData& placement);
    void Watched(bool isOK, const AdPlacementData& placement);
    JsonObject Serialize(Player* player);
    void Deserialize(Player* player, const JsonObject& data);

    inline static Instance<AdsZelmik> instance;
    // Since when the pool refills, and what it held then.
    inline static Static<std::int64_t> lastShow;
    inline static Static<int> _currentPoolSize;
    // Of the video that runs; no callback when none does.
    inline static Static<std::string> lastAction;
    inline static Static<Callback> lastRequest;
};
