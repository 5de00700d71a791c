#include "sdk/Scripts/Bank/IAPStoreWrapper.h"

#include <fmt/format.h>

#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/Config/BundleManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

constexpr double quickTaps = 5;  // seconds

std::string StoreName() {
    switch (BundleManager::platform()) {
        case PlatformType::AMAZON:
            return "AmazonApps";
        case PlatformType::IOS:
            return "AppleAppStore";
        default:
            return "GooglePlay";
    }
}

void TakePrice(const StoreProduct& product) {
    VirtualGood* good = BankBundles::getBySKU(product.id);
    if (!good) return Log::Error("Unknown bundle [" + product.id + "]");
    good->canPurchase = product.isAvailable;
    if (!product.isAvailable) return;
    if (product.price <= 0.1 || product.priceText.empty()) {
        return Log::Error(fmt::format("Strange price for {} - {} - {} - {} - {}", product.title,
                                      product.description, product.currency, product.price,
                                      product.priceText));
    }
    good->loadedPrice = product.priceText;
    good->_price = float(product.price);
    good->_currency = product.currency;
}

}  // namespace

void IAPStoreWrapper::Start() {
    Instance.TakeLatest(this);
    if (StoreService* store = StoreService::Get()) {
        store->OnInitialized.Add(this, &IAPStoreWrapper::OnInitialized);
        store->OnInitializeFailed.Add(this, &IAPStoreWrapper::OnInitializeFailed);
        store->OnPurchased.Add(this, &IAPStoreWrapper::OnPurchased);
        store->OnPurchaseFailed.Add(this, &IAPStoreWrapper::OnPurchaseEnd);
    }
    Initialize();
}

void IAPStoreWrapper::Initialize() {
    StoreService* store = StoreService::Get();
    if (!store) return OnInitializeFailed(StoreService::Failure::PurchasingUnavailable);
    store->Initialize(BankBundles::AssetsList(), StoreName());
}

void IAPStoreWrapper::ReInitWrapper(std::function<void()> onInitialized) {
    OnLoaded.push_back(std::move(onInitialized));
    Initialize();
}

void IAPStoreWrapper::OnInitialized() {
    m_Controller = StoreService::Get();
    for (const StoreProduct& product : m_Controller->Products()) TakePrice(product);
    if (!buyItem.empty()) Buy(std::exchange(buyItem, {}));
    auto waiting = std::exchange<std::vector<std::function<void()>>>(OnLoaded, {});
    for (const auto& call : waiting) {
        if (call) call();
    }
}

void IAPStoreWrapper::OnInitializeFailed(StoreService::Failure reason) {
    Log::Info("Billing failed to initialize!");
    switch (reason) {
        case StoreService::Failure::PurchasingUnavailable:
            Log::Info("Billing disabled!");
            break;
        case StoreService::Failure::NoProductsAvailable:
            Log::Info("No products available for purchase!");
            break;
        case StoreService::Failure::AppNotKnown:
            Log::Error("Is your App correctly uploaded on the relevant publisher console?");
            break;
    }
    // Who wants to buy hears it now, and isn't surprised by a purchase later.
    if (std::exchange(buyItem, {}).empty()) return;
    UIDialog::Show(Language::Get("bank"), {UIDialog::Label(Language::Get("store_unreachable"))});
}

void IAPStoreWrapper::Buy(const std::string& bundle) {
    if (!m_Controller) {
        buyItem = bundle;
        return Initialize();
    }
    buyItem.clear();
    bool isKnown = Extensions::Contains(m_Controller->Products(),
                                        [&](const StoreProduct& product) { return product.id == bundle; });
    if (!isKnown) return Log::Error("Unknown bundle " + bundle);
    // A second tap doesn't buy it twice. Later the store knows best: it may wait for a parent's consent.
    if (offeredItem == bundle && Time::UnscaledNow() < offeredAt + quickTaps) return;
    offeredItem = bundle;
    offeredAt = Time::UnscaledNow();
    m_Controller->BeginPurchase(bundle);
}

void IAPStoreWrapper::OnPurchaseEnd(const std::string& product) {
    if (product == offeredItem) offeredItem.clear();
}

void IAPStoreWrapper::OnPurchased(const StorePurchase& purchase) {
    OnPurchaseEnd(purchase.product);
    PlayerItems::Purchase(
        purchase.product, [transaction = purchase.transaction] { StoreService::Get()->Confirm(transaction); },
        purchase.transaction);
}

// ---- Subscriptions ----

namespace {

StoreSubscription Find(const StoreService* store, const std::string& bundle) {
    return store ? store->Subscription(bundle).value_or(StoreSubscription()) : StoreSubscription();
}

}  // namespace

std::int64_t IAPStoreWrapper::RemainingSubTime(const std::string& bundle) const {
    return Find(m_Controller, bundle).secondsLeft;
}
StoreAnswer IAPStoreWrapper::IsAutoRenewing(const std::string& bundle) const {
    return Find(m_Controller, bundle).isAutoRenewing;
}
StoreAnswer IAPStoreWrapper::IsSubscribed(const std::string& bundle) const {
    return Find(m_Controller, bundle).isSubscribed;
}
StoreAnswer IAPStoreWrapper::IsCanceled(const std::string& bundle) const {
    return Find(m_Controller, bundle).isCanceled;
}
