#pragma once

#include <string>

#include "sdk/Scripts/Plugins/InterstitialsWrapper.h"

struct AdReport;

// Full-screen advertisements of the mediation service.
class MediationInterstitialsZelmik : public InterstitialsWrapper {
public:
    static constexpr const char* ProviderName = "Applovin";
    static constexpr const char* unknown = "Unknown";

    // The unit that is loaded. The row's placement names the one that is shown, so both must be the same.
    std::string placement = "9f0e2c7d4b8a1e63";
    // Who delivered the loaded one.
    std::string network = unknown;

    void Fields(FieldVisitor& fields) override;
    void LoadAd(float maxDelay) override;
    std::string ProviderNameShort() const override { return ProviderName; }
    bool IsInterReady() const override;
    bool IsInterLoading() const override;
    void ShowInter() override;

protected:
    using InterstitialsWrapper::Init;
    void Init() override;

private:
    void OnReport(const AdReport& report);
};
