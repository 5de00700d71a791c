#include "sdk/Scripts/Plugins/PlatformService.h"

#include <mutex>
#include <utility>
#include <vector>

#include "engine/scene/Hooks.h"
#include "sdk/Scripts/Tools/Delay.h"

namespace {

using Reports = std::vector<std::function<void()>>;

std::mutex lock;
// Never destroyed, for a service may report while the program ends.
Reports& waiting = *new Reports;

Reports TakeAll() {
    std::lock_guard guard(lock);
    return std::exchange(waiting, {});
}

}  // namespace

void PlatformReports::Post(std::function<void()> report) {
    {
        std::lock_guard guard(lock);
        waiting.push_back(std::move(report));
    }
    // Posted calls run newest first; the first of them brings all that waits.
    Delay::Call([] {
        for (const auto& due : TakeAll()) Hooks::Guard("The report of a service", nullptr, due);
    });
}

void PlatformReports::InitStatics() {
    TakeAll();
}
