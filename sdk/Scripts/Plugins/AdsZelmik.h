#pragma once

#include <functional>
#include <string>

#include "engine/base/Log.h"

// Videos that the player watches for a reward.
class AdsZelmik {
public:
    // Whether one can be offered for the action now.
    static bool RewardVideoReady(const std::string& tag) {
        (void)tag;
        return false;
    }
    // Says later whether the reward is earned.
    static void ShowRewardVideo(const std::function<void(bool)>& onComplete, const std::string& actionID) {
        (void)actionID;
        Pending("AdsZelmik::ShowRewardVideo");
        onComplete(false);
    }
};
