/*
 * Names the filter settings' fields and turns a row's named values into filter data. OnInit
 * gathers them all into one FilterValuesLocalData, which GetValue then finds by its class.
 */
#include "sdk/Scripts/Database/ComponentFilter.h"

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "sdk/Scripts/Database/FilterValues.h"

void ComponentFilterSettings::FilterWithData::Fields(FieldVisitor& fields) {
    fields("Filter", Filter)("Global", Global);
}

void ComponentFilterSettings::NamedValue::Fields(FieldVisitor& fields) {
    fields("name", name)("value", value);
}

void ComponentFilterSettings::Fields(FieldVisitor& fields) {
    ComponentSettingsBase::Fields(fields);
    fields("CurrentFilters", CurrentFilters)("FilterDataLocal", FilterDataLocal)("values", values);
}

// Does nothing without row data or named values. The globals are attached before the values are
// read, and the result goes behind the local data already listed.
void ComponentFilterSettings::OnInit() {
    if (!Data() || values.empty()) return;
    auto* data = Create<FilterValuesLocalData>();
    Content::Add(data);
    data->Globals = GetGlobal<FilterValuesGlobalData>();
    for (const NamedValue& named : values) data->Read(named.name, named.value, *this);
    FilterDataLocal.emplace_back(data);
}
