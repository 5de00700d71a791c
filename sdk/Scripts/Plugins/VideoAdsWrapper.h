#pragma once

#include <functional>

#include "sdk/Scripts/Config/AdPlacementData.h"
#include "sdk/Scripts/Plugins/AdBase.h"

// A source of videos that earn the player a reward.
class VideoAdsWrapper : public AdBase {
public:
    using Callback = std::function<void(bool, const AdPlacementData&)>;

    static constexpr const char* ProviderName = "Abstract";

    Callback VideoLoaded;
    Callback VideoShown;
    AdPlacementData data;

    void Init(const AdPlacementData& placement);
    virtual bool IsVideoReady() const = 0;
    virtual bool IsVideoLoading() const { return false; }
    virtual void ShowVideo() { SetShowCount(showCount() + 1); }

protected:
    virtual void Init() = 0;
    float ExpectedCPM() const override { return data.expectedCPM; }
};
