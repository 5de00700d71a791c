#pragma once

#include <functional>

#include "sdk/Scripts/Config/AdPlacementData.h"
#include "sdk/Scripts/Plugins/AdBase.h"

// A source of advertisements that fill the screen for a moment.
class InterstitialsWrapper : public AdBase {
public:
    using Callback = std::function<void(bool, const InterAdPlacementData&)>;

    static constexpr const char* ProviderName = "Abstract";

    Callback InterLoaded;
    Callback InterShown;
    InterAdPlacementData data;

    void Init(const InterAdPlacementData& placement);
    virtual bool IsInterReady() const = 0;
    virtual bool IsInterLoading() const { return false; }
    virtual void ShowInter() { SetShowCount(showCount() + 1); }

protected:
    virtual void Init() = 0;
    float ExpectedCPM() const override { return data.expectedCPM; }
};
