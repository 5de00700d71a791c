#pragma once

#include "sdk/Examples/Database/QuestData.h"
#include "sdk/Scripts/Database/DataManager.h"
#include "sdk/Scripts/Database/Database.h"

class QuestDatabase : public Database {
public:
    static Ref<QuestDatabase> instance() { return DataManager::quests(); }
    std::string GetCategory(std::uint8_t) const override { return "Main"; }

protected:
    const ClassInfo& RowClass() const override { return ClassInfo::Of<QuestData>(); }
};
