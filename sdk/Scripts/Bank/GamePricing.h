#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Tools/Expression.h"

class ComponentJobQueueData;
class EntityJob;

// What time and coins cost in gems. The latest to be enabled sets the prices.
class GamePricing : public Component {
public:
    // A step of a price table: the price of amounts up to the value.
    struct ValuePrice {
        int Value = 0;
        int Price = 0;
        // Takes the place of the price; L is the player's level, V the amount.
        ::Expression Expression;

        void Fields(FieldVisitor& fields);
        int GetFinalPrice(float amount) const;
    };
    using Table = std::vector<ValuePrice>;
    using Queues = std::vector<ComponentJobQueueData*>;

    // A handler changes the price as the one before it left it.
    class PriceChain {
    public:
        template <class Handler>
        void Add(const Object* owner, Handler handler) {
            chain.Add(owner, std::move(handler));
            PriceCalculationModified();
        }
        void Remove(const Object* owner) {
            chain.RemoveAll(owner);
            PriceCalculationModified();
        }
        int Apply(int price) const;
        void Clear() { chain.Clear(); }

    private:
        Event<int&> chain;
    };

    inline static Static<Event<>> PriceCalculationModified;
    inline static Static<PriceChain> CoinPriceCalculate;
    inline static Static<PriceChain> TimePriceCalculate;

    Table TimeToGems;
    Table CoinToGems;
    // By category; one without a text uses the default.
    std::vector<Expression> CategoryFormula;
    Expression MassDiscountDefault{"0.2"};

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

    // For finishing now what ends at a time of the game clock.
    static int SpeedUpPrice(std::int64_t endingTime);
    static int SpeedUpPrice(const EntityJob& job);
    static int SpeedUpPrice(const EntityJob& job, EntityCategory) { return SpeedUpPrice(job); }
    static int SpeedUpPrice(const ComponentJobQueueData* queue);
    // Several queues at once, with a discount.
    static int SpeedUpPrice(const Queues& queues);
    // By the table alone, whatever the modifiers say.
    static int SpeedUpPrice(int questType, std::int64_t endingTime);
    static int CoinPrice(std::int64_t coinCount);
    static float MassSpeedUpDiscount(const Queues& queues);
    static float MassSpeedUpDiscount(const Queues& queues, EntityCategory category);
    static int FindValue(const Table& table, float amount);
};
