#include "sdk/Examples/Database/TaskData.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Static.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

namespace {

using Arg = Expression::Arg;
using Arguments = Expression::Arguments;

// By formula: a weight for each item id, below 0 when it must be worked out.
Static<std::map<const Expression*, std::vector<float>>> weightCaches;

void ForgetWeight(Player*, int itemId, int, StatisticTag) {
    for (auto& [formula, weights] : weightCaches) {
        if (itemId >= 0 && std::size_t(itemId) < weights.size()) weights[std::size_t(itemId)] = -1;
    }
}

int Holding(const ItemData* item) {
    return Player::Current()->Items->ItemCount(item->id);
}

// Something that the order will ask for, or give.
struct Position {
    WeightedItem source;
    SharedItem item;
    float price = 0;

    const WeightedItems& Group() const { return *source.SourceList; }
};

// One order on its way from the formulas of its category to tasks and rewards.
class Generator {
public:
    Generator(const TaskData& row, const TaskDatabase::CategorySettings& settings, Arguments custom)
        : row(row), settings(settings), custom(custom), common(row.Arguments) {
        common.insert(common.end(), custom.begin(), custom.end());
        common.emplace_back("R", Random::Value());
        common.emplace_back("L", Player::Current()->level());
        orderPrice = Value(settings.TaskPrice);
    }

    bool Request(const ItemData* target) {
        WeightedList::ParsedList list = row.RequestList.ParseList(settings.TaskWeightFormula, &custom);
        if (target) {
            const WeightedItem* found = WeightedList::Find(list, target);
            if (!found) return false;
            positions = {{*found, nullptr, PriceOf(*found, settings.TaskPositionPrice)}};
            size = found->SourceList->Size;
        } else {
            positions = Draw(list, settings.TaskSize, settings.TaskPositionsMax, settings.TaskPositionPrice);
        }
        for (std::size_t i = 0; i < positions.size(); ++i) SizePosition(i);
        return true;
    }

    void Fill(QuestInfo& order) {
        std::vector<int> totals(settings.CurrencyRewards.size());
        for (const Position& position : positions) {
            order.tasks.push_back(std::make_shared<QuestTask>(position.item));
            TaskData::ItemInfo info = TaskData::GetItemInfo(*position.item);
            for (std::size_t i = 0; i < totals.size(); ++i) {
                const Expression& formula = settings.CurrencyRewards[i].PriceFormula;
                totals[i] += formula.EvaluateListsToInt(
                    {formula.SavedArguments, position.Group().Arguments, info, common});
            }
        }
        int coins = 0;
        for (std::size_t i = 0; i < totals.size(); ++i) {
            const TaskDatabase::CurrencyReward& currency = settings.CurrencyRewards[i];
            if (!currency.Type) continue;
            if (currency.Type->id == Item::CoinID()) coins = totals[i];
            if (totals[i] >= 1) AddReward(order, currency.Type->id, totals[i], currency.Visibility);
        }
        Arg given[] = {{"P", coins}, {"PF", orderPrice}};
        const Expression& chance = settings.ItemDropProbability;
        if (Random::Value() > float(chance.EvaluateLists({chance.SavedArguments, common, given}))) return;
        GiveItems(order);
    }

private:
    float Value(const Expression& formula) const {
        return float(formula.EvaluateLists({formula.SavedArguments, common}));
    }

    static float PriceOf(const WeightedItem& entry, const Expression& formula) {
        if (!formula.IsDefined()) return float(entry.Item->BasicPrice);
        TaskData::ItemInfo info = TaskData::GetItemInfo(entry.Item);
        return float(formula.EvaluateLists({formula.SavedArguments, entry.SourceList->Arguments, info}));
    }

    // Leaves in `size` what the positions take together.
    std::vector<Position> Draw(WeightedList::ParsedList& list, const Expression& sizeFormula,
                               const Expression& countFormula, const Expression& priceFormula) {
        std::vector<Position> drawn;
        float limit = Value(sizeFormula);
        int most = RoundEven(Value(countFormula));
        size = 0;
        while (int(drawn.size()) < most) {
            const WeightedItem* found = WeightedList::FindRandom(list);
            if (!found) break;
            WeightedItem entry = *found;
            list.Use(*found);
            if (size + entry.SourceList->Size > limit) continue;
            drawn.push_back({entry, nullptr, PriceOf(entry, priceFormula)});
            size += entry.SourceList->Size;
        }
        return drawn;
    }

    int CountOf(const Position& position, const Expression& formula) const {
        TaskData::ItemInfo info = TaskData::GetItemInfo(position.source.Item);
        Arg given[] = {{"PF", orderPrice}, {"S", position.Group().Size}, {"SF", size}, {"P", position.price}};
        return std::max(1, formula.EvaluateListsToInt(
                               {formula.SavedArguments, position.Group().Arguments, info, common, given}));
    }

    // What a capped count leaves over is shared by the other positions.
    void SizePosition(std::size_t index) {
        Position& position = positions[index];
        float groupSize = position.Group().Size;
        float ideal = orderPrice * groupSize / (size * position.price);
        int idealCount = std::isfinite(ideal) ? std::max(1, RoundEven(ideal)) : 1;
        int count = CountOf(position, settings.TaskItemCount);
        position.item = Item::Make(position.source.Item, count);
        if (count == idealCount) return;
        size += float(count - idealCount) / float(idealCount) * groupSize;
        for (std::size_t i = index; i-- > 0;) {
            positions[i].item =
                Item::Make(positions[i].source.Item, CountOf(positions[i], settings.TaskItemCount));
        }
    }

    void GiveItems(QuestInfo& order) {
        WeightedList::ParsedList list = row.RewardList.ParseList(settings.RewardWeightFormula);
        for (const Position& position :
             Draw(list, settings.RewardSize, settings.RewardPositionsMax, settings.RewardPositionPrice)) {
            AddReward(order, position.source.Item->id, CountOf(position, settings.RewardItemCount),
                      position.Group().Visibility);
        }
    }

    static void AddReward(QuestInfo& order, int id, int count, QuestRewardVisibility visibility) {
        auto reward = std::make_shared<QuestReward>(id, count);
        reward->visibility = visibility;
        order.rewards.push_back(std::move(reward));
    }

    const TaskData& row;
    const TaskDatabase::CategorySettings& settings;
    Arguments custom;
    // What every formula of the order knows.
    std::vector<Arg> common;
    float orderPrice = 0;
    float size = 0;
    std::vector<Position> positions;
};

}  // namespace

void TaskData::Fields(FieldVisitor& fields) {
    DatabaseEntry::Fields(fields);
    fields("category", category)("RequestList", RequestList)("RewardList", RewardList);
    fields("PremadeQuests", PremadeQuests)("Arguments", Arguments);
}

void TaskData::AfterLoad() {
    DatabaseEntry::AfterLoad();
    for (const SharedPremade& premade : PremadeQuests) {
        premade->SetOwner(this);
        premade->type = category;
    }
}

std::string TaskData::GetCategoryKey() const {
    return std::string(NameOf(category));
}

void TaskData::SetCategory(std::uint8_t value) {
    if (category == QuestType(value)) return;
    SettingsFree();
    category = QuestType(value);
    SetChanged();
}

void TaskData::InitStatics() {
    PlayerItems::ItemsUpdatedEventGlobal.Add(&ForgetWeight);
}

SharedQuest TaskData::Generate(const ItemData* targetItem, Expression::Arguments custom) const {
    auto* table = dynamic_cast<const TaskDatabase*>(Owner());
    const TaskDatabase::CategorySettings* settings = table ? table->GetSettings(category) : nullptr;
    if (!settings) {
        Log::Error("The order row " + name + " has no settings for its category " + GetCategoryKey());
        return nullptr;
    }
    Generator generator(*this, *settings, custom);
    if (!generator.Request(targetItem)) return nullptr;
    auto order = std::make_shared<QuestInfo>();
    order->SetOwner(this);
    order->state = QuestState::Active;
    generator.Fill(*order);
    return order;
}

// ---- What formulas know ----

TaskData::ItemInfo TaskData::GetItemInfo(const Item& item) {
    const ItemData* row = item.Data();
    return {Arg("l", row->Level), Arg("L", Player::Current()->level()), Arg("P", row->BasicPrice),
            Arg("E", row->ExpOnUse), Arg("C", item.Count)};
}

TaskData::ItemInfo TaskData::GetItemInfo(const ItemData* item) {
    return GetItemInfo(Item(item, Holding(item)));
}

float TaskData::CalculateWeight(const Expression& formula, const ItemData* item, const WeightedItems& group,
                                Expression::Arguments custom) {
    Arg given[] = {
        {"W", group.Weight}, {"l", item->Level}, {"C", Holding(item)}, {"L", Player::Current()->level()}};
    return float(formula.EvaluateLists({formula.SavedArguments, group.Arguments, custom, given}));
}

float TaskData::CalculateWeight(const Expression& formula, const ItemData* item, const WeightedItems& group) {
    std::vector<float>& weights = weightCaches[&formula];
    if (weights.empty()) weights.assign(std::size_t(ItemDatabase::instance()->maxID()) + 1, -1);
    float& weight = weights[std::size_t(item->id)];
    if (weight < 0) weight = CalculateWeight(formula, item, group, {});
    return weight;
}
