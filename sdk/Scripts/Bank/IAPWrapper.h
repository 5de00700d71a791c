#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Bank/StoreService.h"

// The front of the store in the game. Bundles are named as the store names them.
class IAPWrapper : public Component {
public:
    inline static ::Instance<IAPWrapper> Instance;
    // Called once, when the store is ready the next time.
    inline static Static<std::vector<std::function<void()>>> OnLoaded;

    static void Purchase(const std::string& bundle);

    virtual void Buy(const std::string& bundle) = 0;
    // Whole seconds; -1 without a subscription.
    virtual std::int64_t RemainingSubTime(const std::string& bundle) const = 0;
    virtual StoreAnswer IsAutoRenewing(const std::string& bundle) const = 0;
    virtual StoreAnswer IsSubscribed(const std::string& bundle) const = 0;
    virtual StoreAnswer IsCanceled(const std::string& bundle) const = 0;
    virtual void ReInitWrapper(std::function<void()> onInitialized) = 0;
};
