#include "sdk/Scripts/Database/Filters.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Tools/Reflection.h"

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

void FilterSerializedGlobalData::Fields(FieldVisitor& fields) {
    FilterGlobalData::Fields(fields);
    fields("FieldName", FieldName);
}

void FilterQuestLocalData::Fields(FieldVisitor& fields) {
    FilterLocalData::Fields(fields);
    fields("Target", Target);
}

LooseValue FilterQuestLocalData::Value() const {
    auto* globals = dynamic_cast<FilterSerializedGlobalData*>(Globals.Get());
    return globals && Target ? Extensions::GetFieldValue(*Target, globals->FieldName) : LooseValue();
}
