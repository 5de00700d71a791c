#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/Payment.h"
#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/ItemPriced.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// What a trader of an older version brings along: he needed no repair.
constexpr int olderTraderGems = 10;

// At least a coin apiece.
SharedItem PriceOf(const Item& goods, float koef) {
    int price = RoundEven(koef * float(goods.Worth()));
    return Item::Coins(std::max({1, price, goods.Count}));
}

// Neither a damaged date nor a clock that went back makes a trip longer than it was.
std::int64_t ReadReturn(const JsonObject& record, int duration) {
    try {
        double end = BinaryDate::Decode(JSONHelper::Get<std::int64_t>(record, "t"));
        return std::clamp(RoundEven<std::int64_t>(end), Clocks::time, Clocks::time + duration);
    } catch (const std::out_of_range& error) {
        Log::Error(error.what());
        return Clocks::time;
    }
}

}  // namespace

void EntityTrader::Fields(FieldVisitor& fields) {
    EntityRepairable::Fields(fields);
    fields("_targetObject", _targetObject)("StockGenerator", StockGenerator)("RestockHours", RestockHours);
    fields("buyItems", buyItems)("buyKoef", buyKoef)("RestockPrice", RestockPrice);
    fields("buyPaidSlotPrice", buyPaidSlotPrice)("HirePrices", HirePrices)("SearchTimeout", SearchTimeout);
    fields("searchItemCount", searchItemCount)("searchItemCountKoef", searchItemCountKoef);
    fields("foundItemPrices", foundItemPrices)("maxSellItems", maxSellItems);
    fields("MaxCountByCategory", MaxCountByCategory)("sellKoef", sellKoef);
    fields("sellPaidSlotPrice", sellPaidSlotPrice)("WaitTime", WaitTime);
}

// ---- Life ----

void EntityTrader::Init() {
    EntityRepairable::Init();
    Traders.push_back(this);
    if (_targetObject) _targetObject->onReturn.Add(this, &EntityTrader::OnReturn);
    ::Player::OnLevelUp.Add(this, &EntityTrader::RefreshStock);
}

void EntityTrader::DidRepaired() {
    GenerateItems(true);
    TryCall();
}

void EntityTrader::Destroy(bool isClearing, bool removeViewObject) {
    routine.Stop();
    std::erase(Traders, this);
    EntityRepairable::Destroy(isClearing, removeViewObject);
}

bool EntityTrader::IsAvailable() const {
    return nextAvailable <= Clocks::time && (!_targetObject || _targetObject->available);
}

void EntityTrader::RefreshStock(::Player* player) {
    if (player == GetPlayer() && IsRepaired()) GenerateItems(false);
}

void EntityTrader::Pay(const SharedItem& price, StatisticTag tag, std::function<bool()> begin) {
    Payment::PayFor(
        {price}, tag, [own = Ref(this), begin = std::move(begin)] { return own && begin(); },
        ViewGameObject());
}

// ---- Stock ----

int EntityTrader::BuyItems() const {
    return buyItems.EvaluateToInt({{"L", GetPlayer()->level()}, {"F", int(SocialManager::friends.size())}}) +
           BuyPaidSlotCount;
}

const TaskData* EntityTrader::GeneratorRow() const {
    return TaskDatabase::instance()->Item(StockGenerator);
}

void EntityTrader::GenerateItems(bool clearExisting) {
    // Nobody buys in a friend's town, and its orders would count for the visitor.
    if (!GetPlayer()->IsCurrent()) return;
    if (clearExisting) items.clear();
    int wanted = BuyItems();
    Tasks& book = *GetPlayer()->Tasks;
    for (int before = -1; int(items.size()) < wanted && int(items.size()) > before;) {
        before = int(items.size());
        SharedQuest order = book.AddQuest(GeneratorRow());
        if (!book.QuestComplete(order)) break;
        for (const SharedTask& task : order->tasks) {
            if (int(items.size()) >= wanted) break;
            items.push_back(std::make_shared<ItemFlagged>(task->itemID, task->itemCount));
            items.back()->Init(buyKoef);
        }
    }
    Extensions::Tell(OnStockChanged);
}

bool EntityTrader::IsRestockDue(const std::function<bool(int)>& isReached) const {
    return std::ranges::any_of(RestockHours, isReached);
}

// ---- Buying from him ----

SharedItem EntityTrader::GetBuyPrice(const ItemFlagged& offer) {
    return PriceOf(offer, offer.PriceKoef);
}

bool EntityTrader::IsOffered(const SharedOffer& offer) const {
    // Others may offer as much of the same.
    return Extensions::Contains(items, [&](const SharedOffer& one) { return one == offer; });
}

EntityTrader::Result EntityTrader::CanBuy(const SharedOffer& offer) const {
    const PlayerItems& storage = *GetPlayer()->Items;
    if (!IsOffered(offer)) return Result::NotInTheList;
    if (!storage.CanAddItem(offer->id(), offer->Count)) return Result::NotEnoughSpace;
    return storage.CanRemoveItem(GetBuyPrice(*offer)) ? Result::Success : Result::NotEnoughMoney;
}

bool EntityTrader::Buy(const SharedOffer& offer, bool forced, SceneObject* effect) {
    PlayerItems& storage = *GetPlayer()->Items;
    SharedItem price = GetBuyPrice(*offer);
    switch (forced ? Result::Success : CanBuy(offer)) {
        case Result::NotInTheList:
            return false;
        case Result::NotEnoughSpace:
            storage.ExtendStorage(offer);
            return false;
        case Result::NotEnoughMoney:
            Pay(price, StatisticTag::RECIPE,
                [this, offer, source = Ref(effect)] { return IsOffered(offer) && Buy(offer, true, source); });
            return false;
        case Result::Success:
            break;
    }
    if (!forced && !storage.RemoveItem(price, ViewGameObject(), StatisticTag::BUY)) return false;
    offer->IsBought = true;
    storage.AddItem(offer, effect ? effect : ViewGameObject().Get(), StatisticTag::BUY,
                    ProcessMethod::NoCheck);
    // The window came back with the payment, and still offers it.
    if (forced) Extensions::Tell(OnStockChanged);
    return true;
}

SharedItem EntityTrader::GetBuySlotPrice() const {
    return Item::Gems(buyPaidSlotPrice.EvaluateToInt({{"C", BuyPaidSlotCount}}));
}

void EntityTrader::BuyStockSlot() {
    Pay(GetBuySlotPrice(), StatisticTag::SLOTBUY, [this] {
        ++BuyPaidSlotCount;
        GenerateItems(false);
        return true;
    });
}

void EntityTrader::BuySpeedup() {
    Pay(Item::Gems(RestockPrice), StatisticTag::REFRESH, [this] {
        GenerateItems(true);
        return true;
    });
}

// ---- Selling to him ----

int EntityTrader::MaxSellItems() const {
    return maxSellItems.EvaluateToInt({{"L", GetPlayer()->level()}}) + SellPaidSlotCount;
}

int EntityTrader::GetMaxBuyCount(const ItemData* item) const {
    return item ? Extensions::Get(MaxCountByCategory, int(item->Category)) : 0;
}

SharedItem EntityTrader::GetSellPrice(const Item& goods) const {
    return PriceOf(goods, sellKoef);
}

bool EntityTrader::CanSell(const SharedItem& goods) const {
    return GetPlayer()->Items->CanRemoveItem(goods);
}

bool EntityTrader::CanSell(const ItemList& goods) const {
    return !goods.empty() && GetPlayer()->Items->CanRemoveItems(goods);
}

bool EntityTrader::CanDepart(const ItemList& goods) {
    return std::ranges::any_of(
        goods, [](const SharedItem& item) { return item && item->Category() != ItemCategory::Currency; });
}

bool EntityTrader::Sell(const ItemList& goods, bool forced) {
    if (!forced && !CanSell(goods)) return false;
    for (const SharedItem& item : goods) {
        SharedItem price = GetSellPrice(*item);
        if (GetPlayer()->Items->RemoveItem(item, ViewGameObject(), StatisticTag::RECIPE))
            Reward.push_back(price);
    }
    SendVehicle();
    return true;
}

SharedItem EntityTrader::GetSellSlotPrice() const {
    return Item::Gems(sellPaidSlotPrice.EvaluateToInt({{"C", SellPaidSlotCount}}));
}

void EntityTrader::BuySellSlot() {
    Pay(GetSellSlotPrice(), StatisticTag::SLOTBUY, [this] {
        ++SellPaidSlotCount;
        return true;
    });
}

bool EntityTrader::GetReward(SharedItem coins) {
    // One that is taken already pays nothing more.
    auto found = std::ranges::find(Reward, coins);
    if (found == Reward.end()) return false;
    PlayerItems& items = *GetPlayer()->Items;
    if (!items.CanAddItems({coins}, ProcessMethod::Reject, true)) return false;
    // Before whoever hears of the coins can save, or take them again.
    Reward.erase(found);
    items.AddItem(coins, ViewGameObject(), StatisticTag::RECIPE, ProcessMethod::NoCheck);
    Extensions::Tell(OnGotReward, coins);
    return true;
}

// ---- Trips ----

int EntityTrader::GetWaitTime(const ItemList& goods) const {
    ItemList coins;
    for (const SharedItem& item : goods) coins.push_back(GetSellPrice(*item));
    return GetWaitTimeForReward(coins);
}

int EntityTrader::GetWaitTimeForReward(const ItemList& coins) const {
    std::int64_t worth = 0;
    for (const SharedItem& stack : coins) worth += stack->Worth();
    double seconds = WaitTime.Evaluate({{"p", worth}, {"l", ::Player::Current()->level()}});
    return std::isinf(seconds) ? 1 : std::max(1, Truncate(seconds));
}

void EntityTrader::SendVehicle() {
    if (!IsAvailable()) return;
    nextAvailableDuration = GetWaitTimeForReward();
    nextAvailable = Clocks::time + nextAvailableDuration;
    if (_targetObject) _targetObject->Send();
    Extensions::Tell(OnSend);
    StartTimer();
}

// On the player, for it also goes on while the trader isn't seen.
void EntityTrader::StartTimer() {
    if (nextAvailable > Clocks::time && !routine.IsRunning()) routine = StartRoutine(GetPlayer(), Trip());
}

Routine EntityTrader::Trip() {
    while (nextAvailable > Clocks::time) {
        co_await Seconds(1);
        nextAvailable = Clocks::Limited(nextAvailable, nextAvailableDuration);
    }
    CallHome();
}

void EntityTrader::CallHome() {
    // Else he would be away again as soon as the clock is set back.
    nextAvailable = 0;
    if (_targetObject && !_targetObject->available) {
        _targetObject->Summon();
    } else {
        OnReturn();
    }
}

void EntityTrader::OnReturn() {
    if (IsRepaired() && IsAvailable()) return OnAvailable();
    // It was called in a friend's town, and leaves this one again.
    if (_targetObject && GetPlayer() == ::Player::Active()) _targetObject->Send();
}

void EntityTrader::TryCall() {
    if (!IsRepaired() || nextAvailable > Clocks::time) {
        OnReturn();
        return StartTimer();
    }
    if (items.empty()) GenerateItems(true);
    CallHome();
}

int EntityTrader::SellSpeedupPrice() const {
    return GamePricing::SpeedUpPrice(nextAvailable);
}

void EntityTrader::SellSpeedup() {
    Pay(Item::Gems(SellSpeedupPrice()), StatisticTag::RECIPE_SPEEDUP, [this] {
        if (nextAvailable <= Clocks::time) return false;
        SpeedUp();
        return true;
    });
}

void EntityTrader::SpeedUp() {
    if (nextAvailable <= Clocks::time) return;
    routine.Stop();
    CallHome();
}

// ---- Hiring him ----

bool EntityTrader::IsHired() const {
    return Clocks::time < ContractEndTime;
}

bool EntityTrader::IsSearchAvailable() const {
    return NextSearchTime < Clocks::time;
}

void EntityTrader::Hire(const HirePrice& contract) {
    Pay(contract.Price.AsItem(), StatisticTag::HIRE, [this, seconds = contract.Hours * 3600] {
        if (!IsHired()) ContractEndTime = Clocks::time;
        ContractEndTime += seconds;
        Extensions::Tell(OnHired);
        return true;
    });
}

std::vector<EntityTrader::SharedLot> EntityTrader::Search(const ItemData* item) {
    if (!IsHired() || !IsSearchAvailable()) return {};
    FoundItems.assign(searchItemCount.size(), nullptr);
    float koef = float(searchItemCountKoef.Evaluate({{"P", item->BasicPrice}}));
    for (std::size_t i = FoundItems.size(); i-- > 0;) {
        int drawn = Random::Range(searchItemCount[i].Left, searchItemCount[i].Right + 1);
        int count = RoundEven(float(drawn) * koef);
        float worth = float(std::int64_t(count) * item->BasicPrice);
        float price = Random::Range(foundItemPrices.Left, foundItemPrices.Right) * worth;
        FoundItems[i] = std::make_shared<ItemPriced>(Item::Make(item, count), Item::Coins(RoundEven(price)));
    }
    NextSearchTime = Clocks::time + SearchTimeout;
    return FoundItems;
}

void EntityTrader::Buy(const SharedLot& lot) {
    PlayerItems& storage = *GetPlayer()->Items;
    if (!storage.CanAddItem(lot->Item->id(), lot->Item->Count)) return storage.ExtendStorage(lot->Item);
    Pay(lot->Price, StatisticTag::RECIPE, [this, lot] {
        if (!Extensions::Contains(FoundItems, lot)) return false;
        FoundItems.clear();
        GetPlayer()->Items->AddItem(lot->Item, ViewGameObject(), StatisticTag::RECIPE,
                                    ProcessMethod::NoCheck);
        return true;
    });
}

// ---- Saves ----

void EntityTrader::BeforeSerialize() {
    bool isDue = IsRestockDue([this](int hour) { return GetPlayer()->IsTimeReachedNow(hour); });
    if (isDue && IsRepaired()) GenerateItems(true);
}

JsonObject EntityTrader::Serialize() {
    JsonObject record = EntityRepairable::Serialize();
    if (!IsRepaired()) return record;
    if (nextAvailable > Clocks::time) {
        record.Set("t", BinaryDate::Encode(Time::UnixExact() + double(nextAvailable) - Clocks::Now()));
        record.Set("tl", nextAvailableDuration);
    }
    if (!items.empty()) record.Set("g", _ISerializeableHelpers::Serialize(items));
    if (!Reward.empty()) record.Set("rw", _ISerializeableHelpers::Serialize(Reward));
    if (BuyPaidSlotCount > 0) record.Set("p", BuyPaidSlotCount);
    if (SellPaidSlotCount > 0) record.Set("sp", SellPaidSlotCount);
    if (IsHired()) record.Set("c", ContractEndTime);
    if (NextSearchTime > Clocks::time) record.Set("s", NextSearchTime);
    if (!FoundItems.empty()) record.Set("f", _ISerializeableHelpers::Serialize(FoundItems));
    return record;
}

void EntityTrader::Deserialize(const JsonObject& record) {
    EntityRepairable::Deserialize(record);
    routine.Stop();
    nextAvailableDuration = std::max(0, JSONHelper::Get(record, "tl", 0));
    nextAvailable = ReadReturn(record, nextAvailableDuration);
    bool isOlder = !IsRepaired() && record.ContainsKey("g");
    if (isOlder) {
        ReadIsRepaired(true);
        GetPlayer()->Items->AddItem(Item::Gems(olderTraderGems), nullptr, StatisticTag::REPAIR,
                                    ProcessMethod::NoCheck, DisplayType::Popup);
    }
    if (!IsRepaired()) return TryCall();
    BuyPaidSlotCount = std::max(0, JSONHelper::Get(record, "p", 0));
    SellPaidSlotCount = std::max(0, JSONHelper::Get(record, "sp", 0));
    ReadStock(record);
    bool isOlderReward = isOlder && record.ContainsKey("r");
    Reward = Unknown.ReadItems("rw", JSONHelper::Get<JsonArray>(record, isOlderReward ? "r" : "rw"));
    ContractEndTime = JSONHelper::Get<std::int64_t>(record, "c", 0);
    NextSearchTime = Clocks::Limited(JSONHelper::Get<std::int64_t>(record, "s", 0), SearchTimeout);
    FoundItems = _ISerializeableHelpers::Deserialize<SharedLot>(record, "f");
    std::erase_if(FoundItems, [](const SharedLot& lot) { return !lot->Item->Data() || !lot->Price->Data(); });
    TryCall();
}

void EntityTrader::ReadStock(const JsonObject& record) {
    bool isDue = IsRestockDue([this](int hour) { return GetPlayer()->IsTimeReachedOffline(hour); });
    if (isDue || !record.ContainsKey("g")) return GenerateItems(true);
    items = _ISerializeableHelpers::Deserialize<SharedOffer>(record, "g");
    std::erase_if(items, [](const SharedOffer& offer) { return !offer->Data(); });
}
