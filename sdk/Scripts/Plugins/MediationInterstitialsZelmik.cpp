#include "sdk/Scripts/Plugins/MediationInterstitialsZelmik.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "sdk/Scripts/Plugins/AdService.h"

void MediationInterstitialsZelmik::Fields(FieldVisitor& fields) {
    InterstitialsWrapper::Fields(fields);
    fields("placement", placement);
}

void MediationInterstitialsZelmik::Init() {
    AdService* service = AdService::Get();
    if (!service) return;
    service->OnReport.Remove(this, &MediationInterstitialsZelmik::OnReport);
    service->OnReport.Add(this, &MediationInterstitialsZelmik::OnReport);
    EnqueueLoad();
}

void MediationInterstitialsZelmik::LoadAd(float) {
    AdService* service = AdService::Get();
    if (!service) return;
    bool isDefault = Text::Trim(placement).empty();
    Log::Info(isDefault ? "Loading default Interstitial Placement ID..."
                        : "Loading custom Interstitial Placement ID..." + placement);
    service->Load(AdKind::Interstitial, isDefault ? data.placementID : placement);
}

bool MediationInterstitialsZelmik::IsInterReady() const {
    AdService* service = AdService::Get();
    return service && service->IsReady(AdKind::Interstitial, data.placementID);
}

bool MediationInterstitialsZelmik::IsInterLoading() const {
    return !IsInterReady() && HasJustFailed();
}

void MediationInterstitialsZelmik::ShowInter() {
    if (!IsInterReady()) {
        Log::Info("ADS Place not ready");
        InterShown(false, data);
        return;
    }
    Log::Info("Show ads");
    AdService::Get()->Show(AdKind::Interstitial, data.placementID, placement);
}

void MediationInterstitialsZelmik::OnReport(const AdReport& report) {
    if (report.kind != AdKind::Interstitial || report.unit != data.placementID) return;
    switch (report.event) {
        case AdReport::Event::Loaded:
            network = report.network.empty() ? unknown : report.network;
            InterLoaded(IsInterReady(), data);
            Log::Info("Interstitial Loaded");
            break;
        case AdReport::Event::LoadFailed:
        case AdReport::Event::DisplayFailed:
            Log::Info("Interstitial failed to load. " + report.unit);
            Retry(2.5f);
            break;
        case AdReport::Event::Hidden:
            InterShown(true, data);
            Log::Info("Interstitial closed");
            Retry(0.5f);
            lastRequest = 0;
            break;
        case AdReport::Event::Paid:
            Log::Info("revenue paid");
            break;
        default:
            break;
    }
}
