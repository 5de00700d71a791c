#pragma once

#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Database/Database.h"

// The generators of orders, with the formulas by which each category sizes and pays them.
class TaskDatabase : public Database {
public:
    struct CurrencyReward {
        const ItemData* Type = nullptr;
        Expression PriceFormula{"P * C"};
        QuestRewardVisibility Visibility = QuestRewardVisibility::Normal;

        void Fields(FieldVisitor& fields);
    };

    struct CategorySettings {
        QuestType Category = QuestType::None;
        Expression TaskPrice{"50 + 25*(R*3+L^1.3)"};
        // The groups that are drawn may take so much of it together.
        Expression TaskSize{"3 + 0.5*(L^0.5)"};
        Expression TaskPositionsMax{"4"};
        Expression TaskItemCount{"PF * S / (SF * P)"};
        // The item's own price when it isn't defined.
        Expression TaskPositionPrice;
        // The groups' weights when it isn't defined.
        Expression TaskWeightFormula;
        std::vector<CurrencyReward> CurrencyRewards;
        Expression ItemDropProbability{"0.25 + R*0.25"};
        Expression RewardSize{"2 + R * 2"};
        Expression RewardPositionsMax{"1"};
        Expression RewardItemCount{"1"};
        Expression RewardPositionPrice;
        Expression RewardWeightFormula;

        void Fields(FieldVisitor& fields);
    };
    using Rows = std::vector<const TaskData*>;

    std::vector<CategorySettings> Settings;

    static Ref<TaskDatabase> instance();
    void Fields(FieldVisitor& fields) override;

    const TaskData* Item(int id) const;
    const TaskData* Item(std::string_view name) const;
    Rows GetByCategory(std::span<const QuestType> kinds) const;
    Rows GetByCategory(QuestType kind) const { return GetByCategory(std::span(&kind, 1)); }
    // The rows that may ask for this item at present.
    Rows GetProducers(const ItemData* item) const;
    const CategorySettings* GetSettings(QuestType category) const;
    std::string GetCategory(std::uint8_t index) const override;

protected:
    const ClassInfo& RowClass() const override;
};
