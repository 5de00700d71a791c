#pragma once

#include <functional>

// What the platform may offer beside the game itself: advertisements, a store, reminders. The program says
// what there is before the game begins. By default there is nothing, and nothing pretends to be there.
template <class Service>
class PlatformService {
public:
    static void Use(Service* service) { current = service; }
    // None where the platform lacks it.
    static Service* Get() { return current; }

private:
    inline static Service* current = nullptr;
};

// What services tell the game. Their reports come from any thread; the main thread gets them in their order.
namespace PlatformReports {

void Post(std::function<void()> report);
void InitStatics();

}  // namespace PlatformReports
