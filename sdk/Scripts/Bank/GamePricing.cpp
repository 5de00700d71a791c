#include "sdk/Scripts/Bank/GamePricing.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"

namespace {
::Instance<GamePricing> instance;
}

void GamePricing::ValuePrice::Fields(FieldVisitor& fields) {
    fields("Value", Value)("Price", Price)("Expression", Expression);
}

int GamePricing::ValuePrice::GetFinalPrice(float amount) const {
    if (!Expression.IsDefined()) return Price;
    // A price below 0 would pay the player.
    return std::max(0, Expression.EvaluateToInt({{"L", float(Player::Current()->level())}, {"V", amount}}));
}

int GamePricing::PriceChain::Apply(int price) const {
    chain(price);
    return price;
}

void GamePricing::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TimeToGems", TimeToGems)("CoinToGems", CoinToGems);
    fields("CategoryFormula", CategoryFormula)("MassDiscountDefault", MassDiscountDefault);
}

void GamePricing::OnEnabled() {
    instance.TakeLatest(this);
}

int GamePricing::FindValue(const Table& table, float amount) {
    if (!(amount > 0) || table.empty()) return 0;
    auto row = std::find_if(table.begin(), table.end(),
                            [amount](const ValuePrice& price) { return float(price.Value) >= amount; });
    return (row == table.end() ? table.back() : *row).GetFinalPrice(amount);
}

int GamePricing::SpeedUpPrice(std::int64_t endingTime) {
    return TimePriceCalculate.Apply(SpeedUpPrice(0, endingTime));
}

int GamePricing::SpeedUpPrice(int, std::int64_t endingTime) {
    return FindValue(instance->TimeToGems, float(endingTime - Clocks::time));
}

int GamePricing::SpeedUpPrice(const EntityJob& job) {
    return SpeedUpPrice(job.endingTime);
}

int GamePricing::SpeedUpPrice(const ComponentJobQueueData* queue) {
    return queue && queue->GotJob() ? SpeedUpPrice(*queue->GetCurrentJob()) : 0;
}

int GamePricing::SpeedUpPrice(const Queues& queues) {
    float sum = 0;
    for (const ComponentJobQueueData* queue : queues) sum += float(SpeedUpPrice(queue));
    if (sum <= 0.1f) return 0;
    float price = std::floor(sum * (1 - MassSpeedUpDiscount(queues)));
    return std::isfinite(price) ? std::max(0, RoundDown(price)) : 0;
}

int GamePricing::CoinPrice(std::int64_t coinCount) {
    return CoinPriceCalculate.Apply(FindValue(instance->CoinToGems, float(coinCount)));
}

float GamePricing::MassSpeedUpDiscount(const Queues& queues) {
    auto last =
        std::find_if(queues.rbegin(), queues.rend(), [](const auto* queue) { return queue != nullptr; });
    return last == queues.rend() ? 0
                                 : MassSpeedUpDiscount(queues, (*last)->Entity()->EntityData()->Category());
}

float GamePricing::MassSpeedUpDiscount(const Queues& queues, EntityCategory ofCategory) {
    if (queues.empty()) return 0;
    auto category = std::size_t(ofCategory);
    const std::vector<Expression>& formulas = instance->CategoryFormula;
    bool hasOwn = category < formulas.size() && formulas[category].IsDefined();
    const Expression& formula = hasOwn ? formulas[category] : instance->MassDiscountDefault;
    return float(formula.Evaluate({{"NUM", float(queues.size())}}));
}
