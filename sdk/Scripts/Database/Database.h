#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ClassInfo.h"
#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"

class DatabaseEntry;
class DBComponentManager;
class iComponent;

// The base of every table of the game database.
class Database : public DataAsset {
public:
    void Fields(FieldVisitor& fields) override;

    // Of exactly this class; the table made last wins.
    template <class T>
    static T* GetFirstInstance() {
        return static_cast<T*>(GetFirstInstance(ClassInfo::Of<T>()));
    }
    static Database* GetFirstInstance(const ClassInfo& exactClass);

    DBComponentManager* Components();
    const std::vector<const DatabaseEntry*>& Entries() const { return entries; }
    const DatabaseEntry* FindEntry(int id) const;
    const DatabaseEntry* FindEntry(std::string_view name) const;
    const DatabaseEntry* First() const;
    int count() const { return int(entries.size()); }
    int maxID() const;
    // The key of a category's number.
    virtual std::string GetCategory(std::uint8_t index) const = 0;
    std::vector<const DatabaseEntry*> GetByCategory(std::uint8_t index) const;

    bool IsOnlyOne() const override { return true; }
    // Takes in the rows of this table's class, in the order of their files, and builds the id array.
    void AfterLoad() override;

protected:
    void Teardown() override;
    virtual const ClassInfo& RowClass() const = 0;
    int FindMaxID() const;
    // A component that content names wrongly is reported when it is read, and then not in the list.
    static void DropMissing(std::vector<Ref<iComponent>>& components);

    std::vector<const DatabaseEntry*> entries;
    std::vector<const DatabaseEntry*> sortedEntries;

private:
    std::vector<Ref<iComponent>> authoredComponents;
    Ref<DBComponentManager> components;
};
