#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Plugins/VideoAdsWrapper.h"

struct AdReport;

// Videos of the mediation service.
class MediationVideosZelmik : public VideoAdsWrapper {
public:
    static constexpr const char* ProviderName = "Applovin";
    // Of these a video that was closed early doesn't count as watched.
    static const std::vector<std::string> checkSkipped;

    // The service's unit.
    std::string placementID = "e1c05f9b8d2a7c34";

    void Fields(FieldVisitor& fields) override;
    void LoadAd(float maxDelay) override;
    std::string ProviderNameShort() const override { return ProviderName; }
    bool IsVideoReady() const override;
    bool IsVideoLoading() const override;
    void ShowVideo() override;
    // Logs what its settings lack.
    bool LaunchPadTest() const;

protected:
    using VideoAdsWrapper::Init;
    void Init() override;

private:
    void OnReport(const AdReport& report);
    void OnShowReport(const AdReport& report);

    // The running video has earned its reward.
    bool fullWatch = false;
    // Sources of one unit hear the same reports; they belong to the one that shows.
    bool isShowing = false;
    // Who delivered the loaded video.
    std::string lastNetwork;
};
