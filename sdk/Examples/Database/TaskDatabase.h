#pragma once

#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Database/DataManager.h"
#include "sdk/Scripts/Database/Database.h"

class TaskDatabase : public Database {
public:
    static Ref<TaskDatabase> instance() { return DataManager::tasks(); }
    std::string GetCategory(std::uint8_t) const override { return "Main"; }

protected:
    const ClassInfo& RowClass() const override { return ClassInfo::Of<TaskData>(); }
};
