#include "sdk/Examples/Database/Quests/QuestDatabase.h"

#include "sdk/Scripts/Database/DataManager.h"

Ref<QuestDatabase> QuestDatabase::instance() {
    return DataManager::quests();
}

std::vector<const QuestData*> QuestDatabase::GetByCategory(QuestCategory category) const {
    std::vector<const QuestData*> found;
    for (const DatabaseEntry* entry : entries) {
        auto* quest = static_cast<const QuestData*>(entry);
        if (quest->Category == category) found.push_back(quest);
    }
    return found;
}

std::string QuestDatabase::GetCategory(std::uint8_t index) const {
    return std::string(NameOf(QuestCategory(index)));
}

const ClassInfo& QuestDatabase::RowClass() const {
    return ClassInfo::Of<QuestData>();
}
