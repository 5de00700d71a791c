#pragma once

#include <deque>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Plugins/AdBase.h"

// All loads of all sources go through here, so that they start apart from each other.
class AdLoadingQueue {
public:
    static constexpr double delay = 1.5;

    inline static Static<std::deque<Ref<AdBase>>> LoadingQueue;
    inline static Static<RoutineHandle> ActiveRoutine;

    // Once, however often it asks.
    static void Enqueue(AdBase* wrapper);

private:
    static Routine LoadingRoutine();
};
