#include "sdk/Scripts/Plugins/AdBase.h"

#include <cmath>

#include "sdk/Scripts/Plugins/AdLoadingQueue.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Delay.h"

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
