#include "sdk/Scripts/User/PlayerValue.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/device/Digest.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tools/LooseValue.h"
#include "sdk/Scripts/User/Player.h"

PlayerValue::PurchaseData::PurchaseData(const JsonObject& data)
    : receipt(JSONHelper::Get(data, "r", "")),
      transactionId(JSONHelper::Get(data, "id", "")),
      packageId(JSONHelper::Get(data, "pack", "")),
      isoCurrencyCode(JSONHelper::Get(data, "iso", "USD")),
      localizedPrice(JSONHelper::Get(data, "price", 0.0f)),
      status(PurchaseStatus(JSONHelper::Get(data, "st", 0))),
      date(JSONHelper::Get(data, "dt", Clocks::UnixTime())),
      packageName(JSONHelper::Get(data, "pn", "")),
      purchaseToken(JSONHelper::Get(data, "tk", "")),
      purchaseTime(JSONHelper::Get(data, "tm", "")) {}

void PlayerValue::PurchaseData::addParams(const std::string& newReceipt, const std::string& transaction,
                                          const std::string& packageSKU, const std::string& currency,
                                          float price) {
    receipt = newReceipt;
    transactionId = transaction;
    isoCurrencyCode = currency;
    localizedPrice = price;
    status = PurchaseStatus::Pending;
    packageName = packageSKU;
    const VirtualGood* bundle = BankBundles::getBySKU(packageSKU);
    packageId = bundle ? bundle->_tag : packageSKU;
}

JsonObject PlayerValue::PurchaseData::Serialize() const {
    JsonObject data;
    if (!receipt.empty()) data.Set("r", receipt);
    data.Set("id", transactionId);
    data.Set("pack", packageId);
    data.Set("iso", isoCurrencyCode);
    data.Set("price", localizedPrice);
    data.Set("st", int(status));
    data.Set("dt", date);
    data.Set("pn", packageName);
    data.Set("tk", purchaseToken);
    data.Set("tm", purchaseTime);
    return data;
}

void PlayerValue::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
    fields("whaleDefiner", whaleDefiner)("gemStoringNorm", gemStoringNorm)("coinStoringNorm",
                                                                           coinStoringNorm);
}

void PlayerValue::OnWake() {
    PlayerItems::ItemsUpdatedEventGlobal.Add(this, &PlayerValue::CountGems);
}

void PlayerValue::CountGems(::Player* player, int itemId, int change, StatisticTag) {
    if (player && player->IsCurrent() && itemId == Item::GemId())
        gemsSpent = LimitToInt(std::int64_t(gemsSpent) + change);
}

JsonObject PlayerValue::Serialize() {
    JsonObject data{{"ltv", crudeLTV}, {"gem", gemsSpent}};
    JsonArray purchases;
    for (const PurchaseData& purchase : PurchaseList) purchases.Add(purchase.Serialize());
    if (purchases.Count() > 0) data.Set("iaps", purchases);
    return data;
}

void PlayerValue::Deserialize(const JsonObject& data) {
    if (!data) return;
    crudeLTV = JSONHelper::Get(data, "ltv", 0.0f);
    gemsSpent = JSONHelper::Get(data, "gem", LimitToInt(std::int64_t(2) * ::Player::Current()->level()));
    JsonArray purchases = data.Item("iaps").AsArray();
    if (!purchases) return;
    PurchaseList.clear();
    for (const LooseValue& purchase : purchases) PurchaseList.emplace_back(purchase.AsObject());
}

bool PlayerValue::isPaying() const {
    for (const PurchaseData& purchase : PurchaseList) {
        if (purchase.status == PurchaseStatus::Valid) return true;
    }
    return false;
}

double PlayerValue::SpendingPower() const {
    float level = float(::Player::Current()->level());
    return whaleDefiner.Evaluate({{"L", level}, {"S", float(gemsSpent)}}) * (isPaying() ? 5 : 1);
}

double PlayerValue::GemStoringNorm() const {
    return gemStoringNorm.Evaluate(
        {{"L", float(::Player::Current()->level())}, {"SP", float(SpendingPower())}});
}

double PlayerValue::CoinStoringNorm() const {
    return coinStoringNorm.Evaluate({{"L", float(::Player::Current()->level())}});
}

namespace {

bool Counts(const PlayerValue::PurchaseData& purchase, const std::string& tag) {
    return purchase.status != PlayerValue::PurchaseStatus::Pending &&
           (tag.empty() || purchase.packageId == tag);
}

}  // namespace

int PlayerValue::GetBuyCount(const std::string& tag) const {
    int count = 0;
    for (const PurchaseData& purchase : PurchaseList) count += Counts(purchase, tag);
    return count;
}

int PlayerValue::GetBuySum(const std::string& tag) const {
    float sum = 0;
    for (const PurchaseData& purchase : PurchaseList) {
        if (Counts(purchase, tag)) sum += purchase.localizedPrice;
    }
    return RoundEven(sum * 100);
}

std::int64_t PlayerValue::GetLastBuy(const std::string& tag) const {
    std::int64_t last = 0;
    for (const PurchaseData& purchase : PurchaseList) {
        if (purchase.packageId == tag && Counts(purchase, tag)) last = std::max(last, purchase.date);
    }
    return last;
}

void PlayerValue::RegisterPurchase(PurchaseData product) {
    product.status = PurchaseStatus::Valid;
    if (product.date == 0) product.date = Clocks::UnixTime();
    const VirtualGood* bundle = BankBundles::getByTag(product.packageId);
    crudeLTV += bundle ? bundle->_price : 1;
    PurchaseList.push_back(std::move(product));
}

namespace {

auto IsOf(const std::string& transactionId) {
    return [transactionId, digest = Digest::Md5(transactionId)](const PlayerValue::PurchaseData& purchase) {
        return purchase.transactionId == transactionId || purchase.transactionId == digest;
    };
}

}  // namespace

bool PlayerValue::HasPurchase(const std::string& transactionId) const {
    return std::ranges::any_of(PurchaseList, IsOf(transactionId));
}

void PlayerValue::ForgetPurchase(const std::string& transactionId) {
    std::erase_if(PurchaseList, IsOf(transactionId));
}
