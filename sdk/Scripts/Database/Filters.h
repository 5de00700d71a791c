#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Database/Database.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/LooseValue.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class FilterBase;
class TaskData;

// Extra data that rows carry without their class declaring it. A filter kind has one part for each category
// and one for each row.
class FilterData : public DataAsset {
public:
    Ref<FilterBase> Owner;
    void Fields(FieldVisitor& fields) override;
};
class FilterGlobalData : public FilterData {};
class FilterLocalData : public FilterData {
public:
    // The category's part of the same kind.
    Ref<FilterGlobalData> Globals;
    void Fields(FieldVisitor& fields) override;
};

class FilterBase : public DataAsset {
public:
    virtual std::string GetFilterName() const = 0;
    virtual std::string GetFilterDescription() const = 0;
};

// The filter data of one row.
class ComponentFilterSettings : public ComponentSettingsBase {
public:
    struct FilterWithData {
        Ref<FilterBase> Filter;
        Ref<FilterGlobalData> Global;
        void Fields(FieldVisitor& fields);
    };
    // The same for all rows of a category.
    std::vector<FilterWithData> CurrentFilters;
    std::vector<Ref<FilterLocalData>> FilterDataLocal;

    void Fields(FieldVisitor& fields) override;
    bool AllowUniqueSettings() const override { return false; }

    template <class T>
    T* GetGlobal() const {
        for (const FilterWithData& filter : CurrentFilters) {
            if (T* found = dynamic_cast<T*>(filter.Global.Get())) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetValue() const {
        for (const Ref<FilterLocalData>& data : FilterDataLocal) {
            if (T* found = dynamic_cast<T*>(data.Get())) return found;
        }
        return nullptr;
    }
};

class ComponentFilter;
class ComponentFilterData : public ComponentDataBase<ComponentFilter, ComponentFilterSettings> {};

class ComponentFilter : public ComponentBase<ComponentFilterSettings, ComponentFilterData> {
public:
    std::string NameShort() const override { return "FLT"; }
    std::string NameFull() const override { return "Filter"; }
};

// The row's data of a filter kind, by its class; none when the row has no such data.
namespace Filter {

template <class TLocal>
TLocal* GetLocals(const DatabaseEntry* row) {
    auto* settings = row ? row->GetSettings<ComponentFilterSettings>() : nullptr;
    return settings ? settings->template GetValue<TLocal>() : nullptr;
}
template <class TGlobal>
TGlobal* GetGlobals(const DatabaseEntry* row) {
    auto* settings = row ? row->GetSettings<ComponentFilterSettings>() : nullptr;
    return settings ? settings->template GetGlobal<TGlobal>() : nullptr;
}

}  // namespace Filter

// ---- Filter kinds beside the named values ----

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

class FilterClassLocalData : public FilterLocalData {
public:
    TypeSerialized Type;
    void Fields(FieldVisitor& fields) override;
};
template <class T>
class FilterClass : public FilterBase {
public:
    std::string GetFilterName() const override { return "By Type: " + ClassInfo::Of<T>().name; }
    std::string GetFilterDescription() const override {
        return "Lets you choose any class, inherited from type " + ClassInfo::Of<T>().name;
    }
};
class FilterByBehaviour : public FilterClass<EntityBase> {};

// A value that is read from a field of a chosen object.
class FilterSerializedGlobalData : public FilterGlobalData {
public:
    std::string FieldName;
    void Fields(FieldVisitor& fields) override;
};
class FilterQuestLocalData : public FilterLocalData {
public:
    const TaskData* Target = nullptr;
    void Fields(FieldVisitor& fields) override;
    // Null without the category's part, which names the field.
    LooseValue Value() const;
};
class FilterQuest : public FilterBase {
public:
    std::string GetFilterName() const override { return "By MainGenerator Field"; }
    std::string GetFilterDescription() const override {
        return "Allows to filter by any field of MainGenerator database entry";
    }
};
