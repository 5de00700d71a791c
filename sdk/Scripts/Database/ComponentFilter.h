/*
 * Ties filter data to database rows and finds it again by class. The settings hold filters with
 * their global data for a category and local data for the single row. The functions in Filter
 * fetch a row's settings and pass the search on to GetGlobal or GetValue.
 */
#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Database/FilterBase.h"
#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"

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
    // The row's named values: "population 5". They join the filter data.
    struct NamedValue {
        std::string name;
        std::string value;
        void Fields(FieldVisitor& fields);
    };
    std::vector<NamedValue> values;

    void Fields(FieldVisitor& fields) override;
    void OnInit() override;
    bool AllowUniqueSettings() const override { return false; }

    // The first entry that is a T, or derived from it, wins, so the order of CurrentFilters
    // matters when several fit. None gives null.
    template <class T>
    T* GetGlobal() const {
        for (const FilterWithData& filter : CurrentFilters) {
            if (T* found = dynamic_cast<T*>(filter.Global.Get())) return found;
        }
        return nullptr;
    }
    // Searches like GetGlobal, but in the row's own data.
    template <class T>
    T* GetValue() const {
        for (const Ref<FilterLocalData>& data : FilterDataLocal) {
            if (T* found = dynamic_cast<T*>(data.Get())) return found;
        }
        return nullptr;
    }
};

// Declared ahead because the data class names the component as a template argument, while the
// component in turn names the data class.
class ComponentFilter;
class ComponentFilterData : public ComponentDataBase<ComponentFilter, ComponentFilterSettings> {};

class ComponentFilter : public ComponentBase<ComponentFilterSettings, ComponentFilterData> {
public:
    std::string NameShort() const override { return "FLT"; }
    std::string NameFull() const override { return "Filter"; }
};

// The row's data of a filter kind, by its class; none when the row has no such data.
namespace Filter {

// A null row and a row without filter settings both give null, so callers have one check to make.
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
