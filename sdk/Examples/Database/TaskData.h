#pragma once

#include <array>

#include "sdk/Examples/Database/WeightedList.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Quests/PremadeQuest.h"

// A generator of orders: what may be asked for, what may be given, and the orders written by hand that come
// first.
class TaskData : public DatabaseEntry {
public:
    using ItemInfo = std::array<Expression::Arg, 5>;

    WeightedList RequestList;
    WeightedList RewardList{false};
    std::vector<SharedPremade> PremadeQuests;
    std::vector<Expression::Arg> Arguments;

    void Fields(FieldVisitor& fields) override;
    void AfterLoad() override;

    QuestType Category() const { return category; }
    // A new order; none when the row can't make one, or not for this item.
    SharedQuest Generate(const ItemData* targetItem = nullptr, Expression::Arguments custom = {}) const;

    // What formulas may know of an item: l, L, P, E and C, the count.
    static ItemInfo GetItemInfo(const Item& item);
    static ItemInfo GetItemInfo(const ItemData* item);
    // Cached for each formula and item until the player's holding changes.
    static float CalculateWeight(const Expression& formula, const ItemData* item, const WeightedItems& group);
    static float CalculateWeight(const Expression& formula, const ItemData* item, const WeightedItems& group,
                                 Expression::Arguments custom);
    static void InitStatics();

    const std::vector<Ref<iComponent>>* ComponentList() const override { return nullptr; }
    std::string GetCategoryKey() const override;
    std::uint8_t GetCategoryID() const override { return std::uint8_t(category); }
    void SetCategory(std::uint8_t value) override;

private:
    QuestType category = QuestType::None;
};
