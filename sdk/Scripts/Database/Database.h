#pragma once

#include <string>
#include <vector>

#include "engine/base/ClassInfo.h"
#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"

class DatabaseEntry;
class DBComponentManager;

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
    // An empty place inside the id array answers none without a search.
    const DatabaseEntry* FindEntry(int id) const;
    const DatabaseEntry* First() const;
    int count() const { return int(entries.size()); }
    int maxID() const;
    // The key of a category's number.
    virtual std::string GetCategory(std::uint8_t index) const = 0;
    std::vector<const DatabaseEntry*> GetByCategory(std::uint8_t index) const;

    // Takes the rows in, in authoring order, and builds the id array. Reports rows whose ids clash.
    void SetEntries(std::vector<DatabaseEntry*> rows);

protected:
    int FindMaxID() const;

    std::vector<const DatabaseEntry*> entries;
    std::vector<const DatabaseEntry*> sortedEntries;

private:
    Ref<DBComponentManager> components;
    mutable int _maxID = -1;
};
