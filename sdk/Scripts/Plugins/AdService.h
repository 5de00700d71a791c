#pragma once

#include <string>

#include "engine/base/Event.h"
#include "sdk/Scripts/Plugins/PlatformService.h"

enum class AdKind { Video, Interstitial };

struct AdReport {
    enum class Event { Loaded, LoadFailed, DisplayFailed, Displayed, Clicked, Paid, Rewarded, Hidden };

    AdKind kind = AdKind::Video;
    Event event = Event::Loaded;
    std::string unit;
    std::string placement;
    // Who delivered it.
    std::string network;
    // Why it couldn't be loaded.
    int error = 0;
};

// Brings advertisements of many networks. Each is loaded for a unit first, and then shown under the name of a
// placement.
class AdService : public PlatformService<AdService> {
public:
    Event<const AdReport&> OnReport;

    virtual ~AdService() = default;
    virtual void Initialise() = 0;
    virtual std::string Version() const = 0;
    virtual bool IsReady(AdKind kind, const std::string& unit) const = 0;
    virtual void Load(AdKind kind, const std::string& unit) = 0;
    virtual void Show(AdKind kind, const std::string& unit, const std::string& placement) = 0;

protected:
    // From any thread.
    void Report(const AdReport& report) {
        PlatformReports::Post([this, report] { OnReport(report); });
    }
};
