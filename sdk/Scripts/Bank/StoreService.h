#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Event.h"
#include "sdk/Scripts/Plugins/PlatformService.h"

// What the store knows of one product.
struct StoreProduct {
    std::string id;
    bool isAvailable = true;
    double price = 0;
    // As the player's country writes it.
    std::string priceText;
    std::string currency;
    std::string title;
    std::string description;
};

struct StorePurchase {
    std::string product;
    std::string transaction;
};

enum class StoreAnswer { True, False, Unsupported };

struct StoreSubscription {
    std::int64_t secondsLeft = -1;
    StoreAnswer isAutoRenewing = StoreAnswer::Unsupported;
    StoreAnswer isSubscribed = StoreAnswer::Unsupported;
    StoreAnswer isCanceled = StoreAnswer::Unsupported;
};

// Sells for money. The events come on the main thread.
class StoreService : public PlatformService<StoreService> {
public:
    enum class Failure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };
    // Names and whether they can be bought again and again.
    using Assets = std::vector<std::pair<std::string, bool>>;

    Event<> OnInitialized;
    Event<Failure> OnInitializeFailed;
    // What was paid for. It comes again, also in later runs, until it is confirmed.
    Event<const StorePurchase&> OnPurchased;
    // The product, when the player changed his mind or couldn't pay.
    Event<const std::string&> OnPurchaseFailed;

    virtual ~StoreService() = default;
    virtual void Initialize(const Assets& assets, const std::string& storeName) = 0;
    virtual std::vector<StoreProduct> Products() const = 0;
    virtual void BeginPurchase(const std::string& product) = 0;
    virtual void Confirm(const std::string& transaction) = 0;
    // None for what isn't subscribed to.
    virtual std::optional<StoreSubscription> Subscription(const std::string& product) const = 0;

protected:
    // For reports from any thread: Report(OnPurchased, purchase).
    template <class... Args, class... Values>
    void Report(const Event<Args...>& event, Values... values) {
        PlatformReports::Post([&event, values...] { event(values...); });
    }
};
