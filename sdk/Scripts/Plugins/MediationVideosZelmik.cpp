#include "sdk/Scripts/Plugins/MediationVideosZelmik.h"

#include <fmt/format.h>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Plugins/AdService.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

const std::vector<std::string> MediationVideosZelmik::checkSkipped{"Google AdMob"};

void MediationVideosZelmik::Fields(FieldVisitor& fields) {
    VideoAdsWrapper::Fields(fields);
    fields("placementID", placementID);
}

void MediationVideosZelmik::Init() {
    AdService* service = AdService::Get();
    if (!service) return;
    service->Initialise();
    service->OnReport.Remove(this, &MediationVideosZelmik::OnReport);
    service->OnReport.Add(this, &MediationVideosZelmik::OnReport);
    EnqueueLoad();
}

bool MediationVideosZelmik::LaunchPadTest() const {
    auto lacks = [](const char* what) {
        Log::Error(fmt::format("empty {} in {}", what, ProviderName));
        return false;
    };
    if (data.providerName.empty()) return lacks("data");
    if (data.companyID.empty()) return lacks("companyID");
    if (placementID.empty()) return lacks("placementID");
    AdService* service = AdService::Get();
    Log::Info(" is ok v." + (service ? service->Version() : ""));
    return true;
}

void MediationVideosZelmik::LoadAd(float) {
    if (AdService* service = AdService::Get()) service->Load(AdKind::Video, placementID);
}

bool MediationVideosZelmik::IsVideoReady() const {
    AdService* service = AdService::Get();
    return service && service->IsReady(AdKind::Video, placementID);
}

bool MediationVideosZelmik::IsVideoLoading() const {
    return !IsVideoReady() && HasJustFailed();
}

void MediationVideosZelmik::ShowVideo() {
    if (!IsVideoReady()) {
        Log::Info("ADS Place not ready");
        VideoShown(false, data);
        return;
    }
    Log::Info("Show ads " + placementID);
    fullWatch = false;
    isShowing = true;
    AdService::Get()->Show(AdKind::Video, placementID, data.placementID);
}

void MediationVideosZelmik::OnReport(const AdReport& report) {
    if (report.kind != AdKind::Video || report.unit != placementID) return;
    switch (report.event) {
        case AdReport::Event::Loaded:
            lastNetwork = report.network;
            VideoLoaded(IsVideoReady(), data);
            Log::Info("RewardBasedVideo Loaded");
            return;
        case AdReport::Event::LoadFailed:
            if (report.error == 204)
                Log::Info("NoFill для юнита " + placementID + ", переключаемся на следующий");
            if (report.error == -5603)
                Log::Info("ERROR! Невалидный ID юнита: " + placementID +
                          ". Проверьте конфигурацию таблице настройки ADS");
            Log::Info("RewardBasedVideo failed to load. " + report.unit);
            Retry(0.5f);
            return;
        default:
            if (isShowing) OnShowReport(report);
    }
}

void MediationVideosZelmik::OnShowReport(const AdReport& report) {
    switch (report.event) {
        case AdReport::Event::DisplayFailed:
            Log::Info("RewardBasedVideo failed to open. " + report.unit);
            isShowing = false;
            VideoShown(false, data);
            Retry(0.5f);
            break;
        case AdReport::Event::Displayed:
            Log::Info("RewardBasedVideo opened");
            break;
        case AdReport::Event::Clicked:
            Log::Info("RewardBasedVideo ad click " + report.placement);
            fullWatch = true;
            break;
        case AdReport::Event::Paid:
            Log::Info("RewardBasedVideo ad made some money " + report.placement);
            fullWatch = true;
            break;
        case AdReport::Event::Rewarded:
            Log::Info("RewardBasedVideo impression " + report.placement);
            fullWatch = true;
            VideoShown(true, data);
            break;
        case AdReport::Event::Hidden:
            Log::Info("RewardBasedVideo closed " + report.placement);
            isShowing = false;
            if (fullWatch || !Extensions::Contains(checkSkipped, lastNetwork)) VideoShown(true, data);
            EnqueueLoad();
            break;
        default:
            break;
    }
}
