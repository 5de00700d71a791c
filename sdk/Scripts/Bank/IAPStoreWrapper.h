#pragma once

#include "sdk/Scripts/Bank/IAPWrapper.h"

// Registers the bank's catalogue with the store, takes over its prices, and credits what is paid for.
class IAPStoreWrapper : public IAPWrapper {
public:
    void Start() override;

    void Buy(const std::string& bundle) override;
    std::int64_t RemainingSubTime(const std::string& bundle) const override;
    StoreAnswer IsAutoRenewing(const std::string& bundle) const override;
    StoreAnswer IsSubscribed(const std::string& bundle) const override;
    StoreAnswer IsCanceled(const std::string& bundle) const override;
    void ReInitWrapper(std::function<void()> onInitialized) override;

private:
    void Initialize();
    void OnInitialized();
    void OnInitializeFailed(StoreService::Failure reason);
    void OnPurchased(const StorePurchase& purchase);
    void OnPurchaseEnd(const std::string& product);

    // None until the store is ready.
    inline static Static<StoreService*> m_Controller;

    // Waits for the store.
    std::string buyItem;
    // The store was just asked for it, and when.
    std::string offeredItem;
    double offeredAt = 0;
};
