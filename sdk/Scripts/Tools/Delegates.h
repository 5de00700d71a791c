#pragma once

#include <functional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"

// Attaches actions without arguments to events of any kind. All of them wait in one list, which the first
// handler that is called runs and empties.
class Delegates {
public:
    using Action = std::function<void()>;

    // A handler for the event, to be subscribed by the caller.
    template <class... Args>
    static std::function<void(Args...)> Make(const Event<Args...>&, Action action) {
        Acts.push_back(std::move(action));
        return [](Args...) { Test(); };
    }
    // Actions that are added meanwhile wait for the next call.
    static void Test();

private:
    inline static Static<std::vector<Action>> Acts;
};
