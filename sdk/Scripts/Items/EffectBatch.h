#pragma once

#include <optional>

#include "sdk/Scripts/Items/PlayerItems.h"

// Holds back how changes of items are shown. It ends with its scope, whatever goes wrong meanwhile, for
// nothing would be shown any more.
class EffectBatch {
public:
    EffectBatch() { PlayerItems::EffectDelayBegin(); }
    EffectBatch(const EffectBatch&) = delete;
    EffectBatch& operator=(const EffectBatch&) = delete;
    ~EffectBatch() {
        if (isOpen) PlayerItems::EffectDelayEnd();
    }

    PlayerItems::EffectStack End() {
        isOpen = false;
        return PlayerItems::EffectDelayEnd();
    }
    // One that was held for a while, and is over now.
    static PlayerItems::EffectStack End(std::optional<EffectBatch>& held) {
        PlayerItems::EffectStack changes = held->End();
        held.reset();
        return changes;
    }

private:
    bool isOpen = true;
};
