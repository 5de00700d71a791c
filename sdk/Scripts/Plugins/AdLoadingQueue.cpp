#include "sdk/Scripts/Plugins/AdLoadingQueue.h"

#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Delay.h"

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
