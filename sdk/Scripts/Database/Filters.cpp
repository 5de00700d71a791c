#include "sdk/Scripts/Database/Filters.h"

#include "engine/base/Fields.h"

void FilterData::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("Owner", Owner);
}

void FilterLocalData::Fields(FieldVisitor& fields) {
    FilterData::Fields(fields);
    fields("Globals", Globals);
}

void ComponentFilterSettings::FilterWithData::Fields(FieldVisitor& fields) {
    fields("Filter", Filter)("Global", Global);
}

void ComponentFilterSettings::Fields(FieldVisitor& fields) {
    ComponentSettingsBase::Fields(fields);
    fields("CurrentFilters", CurrentFilters)("FilterDataLocal", FilterDataLocal);
}

void FilterDatabaseGlobalData::Fields(FieldVisitor& fields) {
    FilterGlobalData::Fields(fields);
    fields("Database", Database);
}

void FilterDatabaseLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("entries", entries);
}

void FilterClassLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("Type", Type);
}
