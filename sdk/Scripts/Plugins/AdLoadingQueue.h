#pragma once

#include <deque>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Plugins/AdBase.h"

// All loads of all sources go through here, so that they start apart from each other.
class AdLoadingQueue {
public:
    static constexpr double delay = 1.5;

    static std::deque<Ref<AdBase>> LoadingQueue;
    static RoutineHandle ActiveRoutine;

    // Once, however often it asks.
    static void Enqueue(AdBase* wrapper);
    static void InitStatics();

private:
    static Routine LoadingRoutine();
};
