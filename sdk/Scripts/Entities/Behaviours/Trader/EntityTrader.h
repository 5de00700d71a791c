#pragma once

#include <functional>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/HirePrice.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/ItemFlagged.h"
#include "sdk/Scripts/Tools/Expression.h"

class ItemPriced;
class TaskData;
class Vehicle;

// Sells a stock that is renewed at fixed hours, and takes goods away to turn them into coins. Who hires him
// can let him search for more.
class EntityTrader : public EntityRepairable {
public:
    using SharedOffer = std::shared_ptr<ItemFlagged>;
    using SharedLot = std::shared_ptr<ItemPriced>;

    enum class Result : std::uint8_t { Success, NotInTheList, NotEnoughSpace, NotEnoughMoney };

    inline static Static<std::vector<Ref<EntityTrader>>> Traders;

    // His vehicle left.
    Event<> OnSend;
    // He is ready again.
    Event<> OnAvailable;
    Event<SharedItem> OnGotReward;
    Event<> OnHired;
    // There are other offers than before.
    Event<> OnStockChanged;

    // ---- What he sells ----
    // He does without one, too.
    Ref<Vehicle> _targetObject;
    // The id of the row whose orders make the stock.
    RowId<TaskData> StockGenerator;
    // Of the day.
    std::vector<int> RestockHours;
    // L is the player's level, F the number of friends.
    Expression buyItems{"2 + L * 0.25"};
    // Times the basic price.
    FloatPair buyKoef{1, 1.2f};
    // In gems.
    int RestockPrice = 5;
    // In gems, from C, the number of places bought before.
    Expression buyPaidSlotPrice{"C * 2 + 1"};

    // ---- What he finds ----
    std::vector<HirePrice> HirePrices;
    // Seconds between two searches.
    int SearchTimeout = 3600;
    // The amount of each lot.
    std::vector<IntPair> searchItemCount;
    // ... times this, from P, the item's price.
    Expression searchItemCountKoef{"min(max(5-(P-11)*0.1,1),5)"};
    FloatPair foundItemPrices{2, 2.5f};

    // ---- What he takes away ----
    Expression maxSellItems{"4"};
    // Of one item in one place, by the item's category; none is taken of others.
    std::vector<int> MaxCountByCategory;
    // The part of the basic price that he gets.
    float sellKoef = 0.9f;
    Expression sellPaidSlotPrice{"C * 2 + 1"};
    // Seconds, from p, what the cargo is worth, and l, the level.
    Expression WaitTime{"round(p / (1 + 0.1 * l)) * 30"};

    // Coins that wait for the player, for each stack that was sold.
    ItemList Reward;
    std::vector<SharedLot> FoundItems;

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    void Destroy(bool isClearing, bool removeViewObject) override;
    void BeforeSerialize() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    // At home, whether or not coins wait.
    bool IsAvailable() const;
    bool IsPendingReward() const { return !Reward.empty(); }
    // When he is back, on the game's clock, and how long he is away.
    std::int64_t NextAvailable() const { return nextAvailable; }
    int NextAvailableDuration() const { return nextAvailableDuration; }

    // ---- Buying from him ----
    // How many offers there are.
    int BuyItems() const;
    const std::vector<SharedOffer>& Items() const { return items; }
    static SharedItem GetBuyPrice(const ItemFlagged& offer);
    Result CanBuy(const SharedOffer& offer) const;
    // What is forced is paid already.
    bool Buy(const SharedOffer& offer, bool forced = false, SceneObject* effect = nullptr);
    SharedItem GetBuySlotPrice() const;
    void BuyStockSlot();
    // A new stock now.
    void BuySpeedup();
    int BuySpeedupPrice() const { return RestockPrice; }

    // ---- Selling to him ----
    int MaxSellItems() const;
    int GetMaxBuyCount(const ItemData* item) const;
    SharedItem GetSellPrice(const Item& goods) const;
    bool CanSell(const SharedItem& goods) const;
    bool CanSell(const ItemList& goods) const;
    // There is something that can be taken away.
    static bool CanDepart(const ItemList& goods);
    bool Sell(const ItemList& goods, bool forced = false);
    SharedItem GetSellSlotPrice() const;
    void BuySellSlot();
    // In seconds.
    int GetWaitTime(const ItemList& goods) const;
    int GetWaitTimeForReward(const ItemList& coins) const;
    int GetWaitTimeForReward() const { return GetWaitTimeForReward(Reward); }
    // Asks for gems to end the trip.
    void SellSpeedup();
    int SellSpeedupPrice() const;
    void SpeedUp();
    // False when it doesn't fit into the storage.
    // By value: the caller may hold an element of the list that it leaves.
    bool GetReward(SharedItem coins);

    // ---- Hiring him ----
    bool IsHired() const;
    bool IsSearchAvailable() const;
    void Hire(const HirePrice& contract);
    // Empty while he isn't hired or still rests from the last search.
    std::vector<SharedLot> Search(const ItemData* item);
    void Buy(const SharedLot& lot);

protected:
    void DidRepaired() override;

private:
    // For gems mostly. What is paid for happens only if he is still there to do it.
    void Pay(const SharedItem& price, StatisticTag tag, std::function<bool()> begin);
    const TaskData* GeneratorRow() const;
    void GenerateItems(bool clearExisting);
    bool IsOffered(const SharedOffer& offer) const;
    bool IsRestockDue(const std::function<bool(int)>& isReached) const;
    void ReadStock(const JsonObject& record);
    void RefreshStock(::Player* player);
    void TryCall();
    void SendVehicle();
    void StartTimer();
    Routine Trip();
    void CallHome();
    void OnReturn();

    std::vector<SharedOffer> items;
    int BuyPaidSlotCount = 0;
    int SellPaidSlotCount = 0;
    std::int64_t nextAvailable = 0;
    int nextAvailableDuration = 0;
    std::int64_t ContractEndTime = 0;
    std::int64_t NextSearchTime = 0;
    RoutineHandle routine;
};
