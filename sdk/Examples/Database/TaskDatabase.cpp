#include "sdk/Examples/Database/TaskDatabase.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Database/DataManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

Ref<TaskDatabase> TaskDatabase::instance() {
    return DataManager::tasks();
}

void TaskDatabase::CurrencyReward::Fields(FieldVisitor& fields) {
    fields("Type", Type)("PriceFormula", PriceFormula)("Visibility", Visibility);
}

void TaskDatabase::CategorySettings::Fields(FieldVisitor& fields) {
    fields("Category", Category)("TaskPrice", TaskPrice)("TaskSize", TaskSize);
    fields("TaskPositionsMax", TaskPositionsMax)("TaskItemCount", TaskItemCount);
    fields("TaskPositionPrice", TaskPositionPrice)("TaskWeightFormula", TaskWeightFormula);
    fields("CurrencyRewards", CurrencyRewards)("ItemDropProbability", ItemDropProbability);
    fields("RewardSize", RewardSize)("RewardPositionsMax", RewardPositionsMax);
    fields("RewardItemCount", RewardItemCount)("RewardPositionPrice", RewardPositionPrice);
    fields("RewardWeightFormula", RewardWeightFormula);
}

void TaskDatabase::Fields(FieldVisitor& fields) {
    Database::Fields(fields);
    fields("Settings", Settings);
}

const ClassInfo& TaskDatabase::RowClass() const {
    return ClassInfo::Of<TaskData>();
}

const TaskData* TaskDatabase::Item(int id) const {
    return static_cast<const TaskData*>(FindEntry(id));
}
const TaskData* TaskDatabase::Item(std::string_view name) const {
    return static_cast<const TaskData*>(FindEntry(name));
}

TaskDatabase::Rows TaskDatabase::GetByCategory(std::span<const QuestType> kinds) const {
    Rows found;
    for (const DatabaseEntry* entry : entries) {
        auto* row = static_cast<const TaskData*>(entry);
        if (Extensions::Contains(kinds, row->Category())) found.push_back(row);
    }
    return found;
}

TaskDatabase::Rows TaskDatabase::GetProducers(const ItemData* item) const {
    Rows found;
    for (const DatabaseEntry* entry : entries) {
        auto* row = static_cast<const TaskData*>(entry);
        if (Extensions::Contains(row->RequestList.GetItems(), item)) found.push_back(row);
    }
    return found;
}

const TaskDatabase::CategorySettings* TaskDatabase::GetSettings(QuestType category) const {
    for (const CategorySettings& settings : Settings) {
        if (settings.Category == category) return &settings;
    }
    return nullptr;
}

std::string TaskDatabase::GetCategory(std::uint8_t index) const {
    return std::string(NameOf(QuestType(index)));
}
