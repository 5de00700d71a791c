#pragma once

#include <string>

#include "engine/scene/Component.h"

// Talks to one provider of advertisements for a manager, which ranks its sources by ShowSequencer.
class AdBase : public Component {
public:
    // Of the last failed load or show, on the game's clock.
    std::int64_t lastRequest = -1;
    // The source with the highest one is shown first. It sinks with each show that the source counts;
    // those of the mediation service count none.
    float ShowSequencer = 0;

    virtual void LoadAd(float maxDelay) = 0;
    // As kept with the profile.
    virtual std::string ProviderNameShort() const = 0;
    void EnqueueLoad();

    int showCount() const { return _showCount; }
    void SetShowCount(int count);

protected:
    virtual float ExpectedCPM() const = 0;
    // For a moment after a failure the source counts as busy.
    bool HasJustFailed() const;
    // Enqueues it again after a failure.
    void Retry(float seconds);

private:
    int _showCount = 0;
};
