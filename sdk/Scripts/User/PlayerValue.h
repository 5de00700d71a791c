#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Tools/Expression.h"
#include "sdk/Scripts/User/PlayerStored.h"

// What the player has bought and how he spends. Advertising depends on it.
class PlayerValue : public PlayerStored {
public:
    // Bits, so that settings can name several.
    enum class SpendingType { Unknown = 1, NotSpend = 2, WillSpend = 4, IsPaying = 8 };
    enum class StayingType { Unknown = 1, NotStay = 2, WillStay = 4 };
    // Other numbers from a profile are kept.
    enum class PurchaseStatus { Pending = 0, Valid = 1 };

    struct PurchaseData {
        std::string receipt;
        std::string transactionId;
        // The bundle's tag.
        std::string packageId;
        std::string isoCurrencyCode = "USD";
        float localizedPrice = 0;
        PurchaseStatus status = PurchaseStatus::Pending;
        std::int64_t date = 0;
        // The product's name in the store.
        std::string packageName;
        std::string purchaseToken;
        std::string purchaseTime;

        PurchaseData() = default;
        explicit PurchaseData(const JsonObject& data);
        void addParams(const std::string& newReceipt, const std::string& transaction,
                       const std::string& packageSKU, const std::string& currency, float price);
        JsonObject Serialize() const;
    };

    std::vector<PurchaseData> PurchaseList;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // Purchases are recorded in the save that holds the goods, also during a visit.
    bool CanSave() const override { return true; }
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

    float CrudeLTV() const { return crudeLTV; }
    bool isPaying() const;
    SpendingType Spending() const { return isPaying() ? SpendingType::IsPaying : willPay; }
    StayingType Staying() const { return willStay; }
    double SpendingPower() const;
    double GemStoringNorm() const;
    double CoinStoringNorm() const;
    // Without a tag all purchases count.
    int GetBuyCount(const std::string& tag = {}) const;
    // In hundredths.
    int GetBuySum(const std::string& tag = {}) const;
    std::int64_t GetLastBuy(const std::string& tag) const;
    // It is stored with the next save.
    void RegisterPurchase(PurchaseData product);
    // Noted by the store's number, as older towns have it, or by its digest.
    bool HasPurchase(const std::string& transactionId) const;
    void ForgetPurchase(const std::string& transactionId);

private:
    void CountGems(::Player* player, int itemId, int change, StatisticTag tag);

    float crudeLTV = 0;
    int gemsSpent = 0;
    Expression whaleDefiner;
    Expression gemStoringNorm;
    Expression coinStoringNorm;
    StayingType willStay = StayingType::Unknown;
    SpendingType willPay = SpendingType::Unknown;
};
