#pragma once

#include "engine/base/Log.h"

class Statistics {
public:
    // How far the first start of the game on this device has come.
    static void PreloaderPhase(int phase, int subPhase = 0) {
        (void)phase, (void)subPhase;
        Pending("Statistics::PreloaderPhase");
    }
};
