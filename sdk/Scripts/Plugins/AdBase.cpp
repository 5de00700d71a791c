#include "sdk/Scripts/Plugins/AdBase.h"

#include <cmath>

#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Delay.h"

std::deque<Ref<AdBase>> AdLoadingQueue::LoadingQueue;
RoutineHandle AdLoadingQueue::ActiveRoutine;

void AdBase::EnqueueLoad() {
    AdLoadingQueue::Enqueue(this);
}

void AdBase::SetShowCount(int count) {
    _showCount = count;
    ShowSequencer = ExpectedCPM() * (0.7f + 0.3f * std::exp2(-float(count)));
}

bool AdBase::HasJustFailed() const {
    return std::abs(Clocks::time - lastRequest) < 6;
}

void AdBase::Retry(float seconds) {
    lastRequest = Clocks::time;
    Delay::CallIn([self = Ref(this)] { AdLoadingQueue::Enqueue(self); }, seconds);
}

void AdLoadingQueue::Enqueue(AdBase* wrapper) {
    if (!wrapper || Extensions::Contains(LoadingQueue, wrapper)) return;
    LoadingQueue.push_back(wrapper);
    if (!ActiveRoutine.IsRunning()) ActiveRoutine = Delay::Coroutine(LoadingRoutine());
}

Routine AdLoadingQueue::LoadingRoutine() {
    co_await NextFrame();
    while (!LoadingQueue.empty()) {
        Delay::Call([wrapper = LoadingQueue.front()] {
            if (wrapper) wrapper->LoadAd(5);
        });
        LoadingQueue.pop_front();
        co_await Seconds(delay);
    }
}

void AdLoadingQueue::InitStatics() {
    LoadingQueue.clear();
    ActiveRoutine = {};
}
