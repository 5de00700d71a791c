#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Database/Database.h"
#include "sdk/Scripts/Database/FilterBase.h"

class FilterDatabaseGlobalData : public FilterGlobalData {
public:
    Ref<::Database> Database;
    void Fields(FieldVisitor& fields) override;
};
class FilterDatabaseLocalData : public FilterLocalData {
public:
    std::vector<const DatabaseEntry*> entries;
    void Fields(FieldVisitor& fields) override;
    const DatabaseEntry* Entry() const { return entries.empty() ? nullptr : entries.front(); }
};
class FilterDatabase : public FilterBase {
public:
    std::string GetFilterName() const override { return "Database Entry"; }
    std::string GetFilterDescription() const override { return "Filters by certain entry of database"; }
};
