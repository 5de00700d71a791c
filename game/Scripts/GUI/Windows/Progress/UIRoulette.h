#pragma once

#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"

// The prize wheel.
class UIRoulette {
public:
    // A spin has stopped.
    inline static Static<Event<>> OnRolled;

    // The next spin costs nothing.
    static bool IsFree() {
        Pending("UIRoulette::isFree");
        return false;
    }
};
